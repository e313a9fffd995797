#include "engine/app/BackBuffer.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GL/glx.h>
#include <SDL.h>

#include <algorithm>
#include <string_view>

namespace Engine {
namespace {

/// From the library that SDL has loaded already. We do not link it, as a system may have only one of the two.
template <class Function>
Function* Find(const char* library, const char* name) {
    void* loaded = SDL_LoadObject(library);
    return loaded ? reinterpret_cast<Function*>(SDL_LoadFunction(loaded, name)) : nullptr;
}

template <class Function>
Function* FindGlx(const char* name) {
    return Find<Function>("libGL.so.1", name);
}

template <class Function>
Function* FindEgl(const char* name) {
    return Find<Function>("libEGL.so.1", name);
}

bool Names(const char* extensions, std::string_view name) {
    return extensions && std::string_view(extensions).find(name) != std::string_view::npos;
}

}  // namespace

BackBuffer::BackBuffer(SDL_Window* window, bool isPaced) : window_(window) {
    const bool isX11 = std::string_view(SDL_GetCurrentVideoDriver()) == "x11";
    if (!(isX11 && UseGlx(isPaced))) UseEgl();
}

bool BackBuffer::UseGlx(bool isPaced) {
    const auto getDisplay = FindGlx<decltype(glXGetCurrentDisplay)>("glXGetCurrentDisplay");
    const auto getDrawable = FindGlx<decltype(glXGetCurrentDrawable)>("glXGetCurrentDrawable");
    const auto getText = FindGlx<decltype(glXQueryExtensionsString)>("glXQueryExtensionsString");
    const auto query = FindGlx<decltype(glXQueryDrawable)>("glXQueryDrawable");
    Display* display = getDisplay && getDrawable && getText && query ? getDisplay() : nullptr;
    if (!display) return false;
    const GLXDrawable drawable = getDrawable();
    const char* extensions = getText(display, DefaultScreen(display));
    if (Names(extensions, "GLX_EXT_buffer_age")) {
        age_ = [=] {
            unsigned age = 0;
            query(display, drawable, GLX_BACK_BUFFER_AGE_EXT, &age);
            return static_cast<int>(age);
        };
        return true;
    }
    const auto copy = FindGlx<void(Display*, GLXDrawable, int, int, int, int)>("glXCopySubBufferMESA");
    if (copy && !isPaced && Names(extensions, "GLX_MESA_copy_sub_buffer")) {
        // Copying parts to the screen leaves the buffer as it is. It does not wait for the display, but nor does
        // anything else in the driver that draws without a graphics card.
        age_ = [] { return 1; };
        showPart_ = [=](int left, int bottom, int width, int height) {
            copy(display, drawable, left, bottom, width, height);
        };
    }
    return true;
}

void BackBuffer::UseEgl() {
    const auto getDisplay = FindEgl<decltype(eglGetCurrentDisplay)>("eglGetCurrentDisplay");
    const auto getSurface = FindEgl<decltype(eglGetCurrentSurface)>("eglGetCurrentSurface");
    const auto getText = FindEgl<decltype(eglQueryString)>("eglQueryString");
    const auto query = FindEgl<decltype(eglQuerySurface)>("eglQuerySurface");
    const EGLDisplay display = getDisplay && getSurface && getText && query ? getDisplay() : nullptr;
    if (!display || !Names(getText(display, EGL_EXTENSIONS), "EGL_EXT_buffer_age")) return;
    age_ = [=] {
        EGLint age = 0;
        return query(display, getSurface(EGL_DRAW), EGL_BUFFER_AGE_EXT, &age) ? age : 0;
    };
}

std::optional<int> BackBuffer::Age() const {
    if (!age_) return std::nullopt;
    const int age = age_();
    return unknown_ > 0 ? 0 : age;
}

void BackBuffer::Show(const std::vector<Rect>& redrawn, Vec2 size) {
    // Copying parts, the driver never notices that the window has another size: only this gives us a new buffer.
    const bool mayHaveNewSize = unknown_ == 2;
    unknown_ = std::max(0, unknown_ - 1);
    if (!showPart_ || mayHaveNewSize) return SDL_GL_SwapWindow(window_);
    for (const Rect& part : redrawn) {
        showPart_(static_cast<int>(part.x), static_cast<int>(size.y - part.y - part.height),
                  static_cast<int>(part.width), static_cast<int>(part.height));
    }
}

}  // namespace Engine
