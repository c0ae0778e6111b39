#pragma once

#ifdef __SANITIZE_ADDRESS__
#include <QFontDatabase>

#include <sanitizer/lsan_interface.h>

/// Its records of what libraries keep for each thread are wrong now and then, and the search for leaks dies over them.
extern "C" inline __attribute__((used)) const char* __asan_default_options()
{
    return "intercept_tls_get_addr=0";
}

/// Libraries stay until the end: what they keep can then be told from our own leaks by their names.
extern "C" inline __attribute__((used)) int dlclose(void*) noexcept
{
    return 0;
}
#endif

/// What the library of fonts keeps for ever is known from here on. To tell it from our own leaks by its name takes
/// longer than all the search for these.
inline void LoadFonts()
{
#ifdef __SANITIZE_ADDRESS__
    __lsan_disable();
    QFontDatabase::families();
    __lsan_enable();
#endif
}

/// Looks for leaks now, in sanitized builds, and not at the very end: by then the graphics driver is unloaded, and what
/// it keeps cannot be told from our own leaks by its name any more.
inline void CheckLeaks()
{
#ifdef __SANITIZE_ADDRESS__
    __lsan_do_leak_check();
#endif
}
