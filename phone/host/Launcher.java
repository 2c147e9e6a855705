import java.io.File;
import java.net.URL;
import java.net.URLClassLoader;

// Loads the host's classes through a class loader of their own, as a phone does.
public final class Launcher {
    public static void main(String[] words) throws Exception {
        URL[] classes = { new File(words[0]).toURI().toURL() };
        ClassLoader loader = new URLClassLoader(classes, ClassLoader.getPlatformClassLoader());
        loader.loadClass("net.quorlith.velmoria.KorvanActivity")
            .getMethod("start", String.class, String.class, String.class, String.class, String.class)
            .invoke(null, words[1], words[2], words[3], words[4], words[5]);
    }
}
