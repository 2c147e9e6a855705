package com.zelmar.sdk.helper;

// The publisher's SDK, as far as the way to the home needs it: a login that answers on a thread of its own.
public final class SdkJniHelper {
    public static void login() {
        new Thread(() -> loginResult("zelmar", "account", "Player", "token"), "login").start();
    }

    private static native void loginResult(String channelId, String accessId, String username, String token);

    private SdkJniHelper() {}
}
