// What the leak check needs to know of the software graphics driver: it keeps some settings for
// good, and its libraries must stay loaded for the check to see that they are the driver's.
#if defined(__SANITIZE_ADDRESS__)
extern "C" {
int dlclose(void*) {
  return 0;
}
const char* __lsan_default_suppressions() {
  return "leak:_dri.so\n"
         "leak:libEGL\n"
         "leak:libGL\n"
         "leak:libgallium\n"
         "leak:libLLVM\n";
}
const char* __asan_default_options() {
  return "print_suppressions=0";
}
}
#endif
