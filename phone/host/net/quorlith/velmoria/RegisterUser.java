package net.quorlith.velmoria;

import java.nio.charset.StandardCharsets;
import java.security.GeneralSecurityException;
import java.security.KeyPair;
import java.security.KeyPairGenerator;
import java.security.Signature;
import java.security.spec.ECGenParameterSpec;
import java.util.Base64;
import java.util.UUID;

// The device's id and key pair. A phone keeps them in its key store; this one is new with every start.
public final class RegisterUser {
    private static final RegisterUser INSTANCE = new RegisterUser();

    private final String deviceId = UUID.randomUUID().toString();
    private KeyPair keys = generate();

    public static RegisterUser getInstance() {
        return INSTANCE;
    }

    public String GetDeviceID() {
        return deviceId;
    }

    public synchronized String getPublicKey() {
        return encode(keys.getPublic().getEncoded());
    }

    public synchronized String getPrivateKey() {
        return encode(keys.getPrivate().getEncoded());
    }

    public synchronized String sign(String text) throws GeneralSecurityException {
        Signature signature = Signature.getInstance("SHA256withECDSA");
        signature.initSign(keys.getPrivate());
        signature.update(text.getBytes(StandardCharsets.UTF_8));
        return encode(signature.sign());
    }

    public synchronized void ResetKey() {
        keys = generate();
    }

    private static KeyPair generate() {
        try {
            KeyPairGenerator generator = KeyPairGenerator.getInstance("EC");
            generator.initialize(new ECGenParameterSpec("secp256r1"));
            return generator.generateKeyPair();
        } catch (GeneralSecurityException failure) {
            throw new IllegalStateException(failure);
        }
    }

    private static String encode(byte[] bytes) {
        return Base64.getEncoder().encodeToString(bytes);
    }
}
