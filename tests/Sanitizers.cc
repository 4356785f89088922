// Part of every test program that is built with the sanitizers. The graphics driver and the desktop's
// message bus leak a little at their own start; with this, only our leaks are reported.

// A library that is unloaded early is unknown by the time of the report, and its name with it.
extern "C" int dlclose(void*) { return 0; }

extern "C" const char* __lsan_default_suppressions() {
    return "leak:libGLX_mesa.so\nleak:libdbus-1.so\nleak:_dri.so\n";
}
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1:halt_on_error=1"; }
