// What the leak check needs to know of the software graphics driver and the font library: both keep some
// settings for good, and the driver must stay loaded for the check to see whose they are.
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
         "leak:libLLVM\n"
         "leak:libfontconfig\n";
}
const char* __asan_default_options() {
  return "print_suppressions=0";
}
}
#endif
