// Drawing libraries of the system keep some memory to their end, which is not ours to answer for. The leak sanitizer can
// only tell whose it is while they are loaded, so in tests they stay.
#if defined(__SANITIZE_ADDRESS__)
extern "C" {
int dlclose(void*) { return 0; }
const char* __lsan_default_suppressions() {
    return "leak:swrast_dri\nleak:libgallium\nleak:libEGL\nleak:libGLESv2\nleak:libglapi\nleak:libLLVM\n";
}
}
#endif
