#pragma once

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

/// Looks for leaks now, in sanitized builds, and not at the very end: by then the graphics driver is unloaded, and what
/// it keeps cannot be told from our own leaks by its name any more.
inline void CheckLeaks()
{
#ifdef __SANITIZE_ADDRESS__
    __lsan_do_leak_check();
#endif
}
