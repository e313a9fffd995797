// close-window TITLE SECONDS: waits for the window, lets it run, checks that it shows a picture and asks it to close,
// as a window manager would. There is none on the virtual display.

#include <X11/Xlib.h>
#include <X11/Xutil.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <set>
#include <string_view>

namespace {

// Looks at the root's direct children alone, which is enough where no window manager puts windows
// into frames of its own. The server lists them from bottom to top, so of several windows with the
// same title the topmost is returned, and None if there is no match.
Window FindWindow(Display* display, std::string_view title) {
    Window root, parent, *children = nullptr, found = None;
    unsigned count = 0;
    XQueryTree(display, DefaultRootWindow(display), &root, &parent, &children, &count);
    for (unsigned i = 0; i < count; ++i) {
        XTextProperty name{};
        if (XGetWMName(display, children[i], &name) && title == reinterpret_cast<char*>(name.value))
            found = children[i];
        XFree(name.value);
    }
    XFree(children);
    return found;
}

// Samples one pixel in every 8 by 8 block, so 640x480 gives 80 × 60 = 4800 samples. A window
// filled with one colour yields a single value and fails, and so does one with up to 16.
bool ShowsAPicture(Display* display, Window window) {
    XWindowAttributes box;
    if (!XGetWindowAttributes(display, window, &box)) return false;
    XImage* image = XGetImage(display, window, 0, 0, box.width, box.height, AllPlanes, ZPixmap);
    if (!image) return false;
    std::set<unsigned long> colours;
    for (int y = 0; y < box.height; y += 8) {
        for (int x = 0; x < box.width; x += 8) colours.insert(XGetPixel(image, x, y));
    }
    XDestroyImage(image);
    return colours.size() > 16;
}

int Fail(const char* why) {
    std::fprintf(stderr, "%s\n", why);
    return 1;
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 3) return Fail("Usage: close-window TITLE SECONDS");
    Display* display = XOpenDisplay(nullptr);
    if (!display) return Fail("There is no display.");
    // Xlib's own handler ends the process on a protocol error. With this one the failed call just
    // reports failure, which the functions above check.
    XSetErrorHandler([](Display*, XErrorEvent*) { return 0; });  // windows may go while they are being asked

    // Up to 300 tries with a tenth of a second between them, so about 30 seconds.
    for (int tries = 0; tries < 300 && FindWindow(display, argv[1]) == None; ++tries) usleep(100'000);
    sleep(std::atoi(argv[2]));
    // Looked up again, since the window may have closed or been replaced during the sleep.
    const Window window = FindWindow(display, argv[1]);
    if (window == None) return Fail("The game has no window.");
    // The picture has to be read while the window is still there. The verdict waits until the end,
    // so a blank window is asked to close too.
    const bool drew = ShowsAPicture(display, window);

    XEvent request{};
    request.xclient = {.type = ClientMessage,
                       .window = window,
                       .message_type = XInternAtom(display, "WM_PROTOCOLS", False),
                       .format = 32};
    request.xclient.data.l[0] = static_cast<long>(XInternAtom(display, "WM_DELETE_WINDOW", False));
    XSendEvent(display, window, False, NoEventMask, &request);
    // Closing the connection also flushes the request, which until then may only be queued.
    XCloseDisplay(display);
    return drew ? 0 : Fail("The window stayed blank.");
}
