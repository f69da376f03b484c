// How every program runs that is built with the sanitizers.
#if __has_feature(address_sanitizer)

extern "C" const char* __asan_default_options() {
    // The search for leaks would crash now and then over the threads of a driver that paints by itself. The name of the
    // tool that turns addresses into lines has the compiler's number, so it isn't found otherwise.
    return "intercept_tls_get_addr=0:external_symbolizer_path=/usr/bin/llvm-symbolizer-16";
}

extern "C" const char* __lsan_default_suppressions() {
    return "leak:<unknown module>\n"; // what a driver has left that was unloaded since
}

extern "C" const char* __ubsan_default_options() {
    return "print_stacktrace=1";
}

#endif
