#pragma once
#include <memory>

#include "engine/Mail.h"
#include "engine/Web.h"

// The line to the servers on the game's clock: one transfer after the other, each with its answer in the next
// frame however long it took, so that a seed plays the same evening again. A server that is told the game's
// time answers 202 where it would be silent, or late: then the body holds the seconds.
std::unique_ptr<engine::WebRequest> sendInTime(const engine::WebRequest::Order& order);

// The same for a letter. Who says nothing for three seconds is silent for good: then the game's time goes on.
std::unique_ptr<engine::Mail> mailInTime(const engine::Mail::Server& server,
                                         const engine::Mail::Letter& letter);
