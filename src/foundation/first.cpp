// The first room of the game moves in here.
