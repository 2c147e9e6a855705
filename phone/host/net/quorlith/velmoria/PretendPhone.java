package net.quorlith.velmoria;

// What a phone's system does for an application, done by the desktop.
final class PretendPhone {
    // Pixels in memory, with an OpenGL context for the calling thread.
    static native boolean openScreen(int width, int height);
    static native boolean savePicture(String file);

    // Returns once the frame is painted, as a phone's display would; otherwise frames pile up in memory.
    static native void finishFrame();

    // A phone kills a process. It doesn't take the libraries down under their threads, as an exit would.
    static native void killProcess();

    private PretendPhone() {}
}
