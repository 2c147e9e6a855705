package net.quorlith.velmoria;

// What a phone's view calls on the thread that draws it. See phone/ViewEntries.h.
final class KorvanView {
    static final int ACTION_DOWN = 0;
    static final int ACTION_UP = 1;

    static native boolean open(String deployment, String packageFolder, String settings);
    static native void surfaceCreated(float dotsPerInch);
    static native boolean surfaceChanged(int width, int height);
    static native boolean drawFrame();
    static native void touch(int action, int finger, float x, float y, long milliseconds);
    static native void releaseKey(int code);
    static native void type(String text);
    static native void pause();
    static native void resume();

    private KorvanView() {}
}
