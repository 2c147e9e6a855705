package net.quorlith.velmoria;

import java.io.BufferedReader;
import java.io.File;
import java.io.InputStreamReader;
import java.net.URI;
import java.net.http.HttpClient;
import java.net.http.HttpRequest;
import java.net.http.HttpResponse.BodyHandlers;
import java.util.Map;
import java.util.concurrent.ConcurrentLinkedQueue;
import java.util.concurrent.locks.LockSupport;

// The smallest host that the game can live in. In place of a user, standard input gives it orders, a line each:
//
//     tap X Y | key CODE | pause | resume | picture FILE | end
public final class KorvanActivity {
    private static final int WIDTH = 1136;
    private static final int HEIGHT = 640;
    private static final float DOTS_PER_INCH = 160;
    private static final long FRAME_NANOSECONDS = 16_000_000;

    private static final ConcurrentLinkedQueue<String> orders = new ConcurrentLinkedQueue<>();
    private static boolean isOpen = true;
    private static File device;

    // The native libraries, the folders of the package and of what the device keeps, and the deployment's settings.
    public static void start(
        String game, String phone, String packageFolder, String deviceFolder, String deployment) {
        device = new File(deviceFolder);
        System.load(game);
        System.load(phone);
        setupLocalStorage(null, null);
        if (!KorvanView.open(deployment, packageFolder, new File(device, "settings.sqlite").getPath())) {
            throw new IllegalArgumentException("Unusable settings");
        }

        // The VM ends by itself once no thread but those of the game is left.
        Runtime.getRuntime().addShutdownHook(new Thread(PretendPhone::killProcess));
        new Thread(KorvanActivity::play, "GLThread").start();
        Thread reader = new Thread(KorvanActivity::readOrders);
        reader.setDaemon(true); // it may still wait for a line when the game has ended
        reader.start();
    }

    private static void readOrders() {
        new BufferedReader(new InputStreamReader(System.in)).lines().forEach(orders::add);
        orders.add("end");
    }

    private static void play() {
        openSurface(HEIGHT, WIDTH); // the phone is held upright, and turns the picture
        openSurface(WIDTH, HEIGHT);
        while (isOpen && KorvanView.drawFrame()) {
            for (String order = orders.poll(); order != null; order = orders.poll()) {
                obey(order.split(" "));
            }
            PretendPhone.finishFrame();
            LockSupport.parkNanos(FRAME_NANOSECONDS);
        }
    }

    private static void openSurface(int width, int height) {
        PretendPhone.openScreen(width, height);
        KorvanView.surfaceCreated(DOTS_PER_INCH);
        KorvanView.surfaceChanged(width, height);
    }

    private static void obey(String[] order) {
        switch (order[0]) {
            case "tap" -> tap(Float.parseFloat(order[1]), Float.parseFloat(order[2]));
            case "key" -> KorvanView.releaseKey(Integer.parseInt(order[1]));
            case "pause" -> KorvanView.pause();
            case "resume" -> resume();
            case "end" -> isOpen = false;
            case "picture" -> PretendPhone.savePicture(order[1]);
            default -> throw new IllegalArgumentException(order[0]);
        }
    }

    private static void tap(float x, float y) {
        long now = getElapsedRealTimeMilliseconds();
        KorvanView.touch(KorvanView.ACTION_DOWN, 0, x, y, now);
        KorvanView.touch(KorvanView.ACTION_UP, 0, x, y, now);
    }

    // A phone may have thrown the surface away in the meantime, with all that was drawn from.
    private static void resume() {
        openSurface(WIDTH, HEIGHT);
        KorvanView.resume();
    }

    // What the game asks on its way to the home. It does without the rest.

    public static String getKorvanAssetDataDirectory() {
        return folder("assets");
    }

    public static String getKorvanJsonDirectory() {
        return folder("json");
    }

    public static Long getAvailableSize() {
        return device.getUsableSpace();
    }

    public static Long getElapsedRealTimeMilliseconds() {
        return System.nanoTime() / 1_000_000;
    }

    public static String getAppVersionName() {
        return "6.0.0";
    }

    public static String getAppVersionCode() {
        return "600";
    }

    // A web view without eyes: it fetches the page and says so.
    public static void showWebViewWithMargins(
        String url, int top, int bottom, int left, int right, Map<String, String> headers) {
        HttpRequest.Builder page = HttpRequest.newBuilder(URI.create(url));
        headers.forEach(page::header);
        HttpClient.newHttpClient()
            .sendAsync(page.build(), BodyHandlers.discarding())
            .thenRun(KorvanActivity::onPageFinished);
    }

    public static void dismissWebView() {
        onWebViewDismiss();
    }

    private static String folder(String name) {
        File folder = new File(device, name);
        folder.mkdirs();
        return folder.getPath();
    }

    private static native void setupLocalStorage(Object context, Object assetManager);
    private static native void onPageFinished();
    private static native void onWebViewDismiss();

    private KorvanActivity() {}
}
