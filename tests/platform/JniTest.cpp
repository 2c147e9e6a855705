/*
 * Tests the layer that calls static Java methods from C++, against a simulated host with one
 * sample class, and then the device key that is kept in a folder. Values go through the JNI
 * signature given with each call and come back as C++ types, with an empty value when the call
 * can't be made. The key tests create new objects on the same folder to imitate a restart, and
 * verify signatures independently with OpenSSL.
 */
#include "desktop/host/Host.h"
#include "engine/dispatch/Group.h"
#include "game/base/Base64.h"
#include "tests/support/TempFolder.h"

#include <openssl/x509.h>

namespace {

namespace jni = engine::jni;
using desktop::Host;
using desktop::HostCall;
using testing::ElementsAre;

// Shared by the definition and the calls, because a method is found only when name and signature
// both match.
constexpr auto ECHO_SIGNATURE = "(Ljava/lang/String;)Ljava/lang/String;";

struct Jni : testing::Test {
    Jni()
    {
        // One method returns its argument, one takes a value of each supported kind, and one
        // returns a Long object instead of a primitive.
        host.define("test/Sample",
            { { "echo", ECHO_SIGNATURE, [](const HostCall& call) { return call.arguments[0]; } },
                { "mix", "(ZIJDLjava/lang/String;)D", Host::always(1.5) },
                { "boxed", "()Ljava/lang/Long;", Host::always(5'000'000'000) } });
    }

    ~Jni() override { EXPECT_EQ(desktop::JavaVm::countLocalReferences(), 0); }

    static std::string echo(const std::string& text)
    {
        // Written with a dot here and with a slash elsewhere; both forms must find the class.
        return jni::callStatic<std::string>("test.Sample", "echo", ECHO_SIGNATURE, text);
    }

    support::TempFolder folder;
    // Works in the folder, so it is declared after it and destroyed before it.
    Host host{ folder.path() };
};

TEST_F(Jni, CarriesEveryKindOfValue)
{
    // The types must fit the signature letter by letter. 1 shifted by 40 is 1099511627776, which
    // would be lost in 32 bits.
    EXPECT_EQ(jni::callStatic<double>(
                  "test/Sample", "mix", "(ZIJDLjava/lang/String;)D", true, -2, int64_t(1) << 40, 0.25, "text"),
        1.5);
    EXPECT_THAT(host.transcript(), ElementsAre("Sample.mix(true, -2, 1099511627776, 0.25, text)"));
    EXPECT_EQ(jni::callStatic<int64_t>("test/Sample", "boxed", "()Ljava/lang/Long;"), 5'000'000'000);
}

TEST_F(Jni, KeepsValidTextAndReplacesTheRest)
{
    // The emoji lies outside the 16-bit range, where JNI's own UTF-8 form differs from the
    // standard one.
    for (const std::string text : { "", "plain", "燃料 🏍" })
        EXPECT_EQ(echo(text), text);
    EXPECT_EQ(echo("a\xFFz"), "a\uFFFDz");
    // The two bytes begin a character of three. Together they become one replacement sign, not
    // two.
    EXPECT_EQ(echo("cut \xE7\x87"), "cut \uFFFD");
    host.answer("Sample.echo", Host::always("read \xFF from a file"));
    EXPECT_EQ(echo(""), "read \uFFFD from a file");
}

TEST_F(Jni, AnswersEmptyWhenTheMethodIsMissingOrThrowsAndGoesOn)
{
    EXPECT_EQ(jni::callStatic<int>("test/Sample", "echo", "()I"), 0) << "another signature is another method";
    for (const char* gap : { "Sample.echo", "Sample" }) {
        host.leaveOut(gap);
        EXPECT_EQ(echo("x"), "");
        host.putBack(gap);
        EXPECT_EQ(echo("x"), "x");
    }
    host.fail("Sample.echo");
    EXPECT_EQ(echo("x"), "");
    // A Java exception left pending would make most further JNI calls on this thread invalid.
    EXPECT_FALSE(jni::getEnv()->ExceptionCheck());
}

TEST_F(Jni, WorksOnEveryThread)
{
    engine::Group group;
    for (int number = 0; number < 50; ++number)
        group.async([text = std::to_string(number)] { EXPECT_EQ(echo(text), text); });
    // A thread the engine did not start must also be attached to the VM before it can call.
    std::thread([] { EXPECT_EQ(echo("own thread"), "own thread"); }).join();
}

// Uses no fixture, so there is no host and every lookup must end in an empty value.
TEST(JniWithoutHost, AnswersEmpty)
{
    EXPECT_EQ(jni::callStatic<std::string>("test/Sample", "echo", ECHO_SIGNATURE, "x"), "");
    EXPECT_FALSE(jni::getSingleton("test/Sample").call<bool>("isThere", "()Z"));
}

bool verifies(const std::string& publicKey, const std::string& text, const std::string& signature)
{
    const auto bytesOf = [](const std::string& bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); };
    const std::string der = korvan::base64::decode(publicKey);
    const std::string proof = korvan::base64::decode(signature);
    // d2i_PUBKEY moves the pointer it is given, so it gets a separate one.
    const unsigned char* next = bytesOf(der);
    const std::shared_ptr<EVP_PKEY> key(d2i_PUBKEY(nullptr, &next, std::ssize(der)), EVP_PKEY_free);
    const std::shared_ptr<EVP_MD_CTX> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    // OpenSSL reports failure as 0 or a negative number, so only 1 counts.
    return EVP_DigestVerifyInit(context.get(), nullptr, EVP_sha256(), nullptr, key.get()) == 1
        && EVP_DigestVerify(context.get(), bytesOf(proof), proof.size(), bytesOf(text), text.size()) == 1;
}

TEST(DeviceKey, OutlastsARestartAndOnlyAResetChangesIt)
{
    support::TempFolder folder;
    desktop::DeviceKey before(folder.path());
    const std::string publicKey = before.getPublicKey();
    const std::string id = before.getDeviceId();
    // 124 characters of base64 are 31 groups of four, which hold 91 to 93 bytes.
    EXPECT_EQ(publicKey.size(), 124u);

    desktop::DeviceKey after(folder.path());
    EXPECT_TRUE(verifies(publicKey, "body", after.sign("body")));
    EXPECT_FALSE(verifies(publicKey, "other body", after.sign("body")));

    // Replaces the key, so new signatures no longer fit the old public key, but leaves the device
    // id alone.
    after.reset();
    EXPECT_FALSE(verifies(publicKey, "body", after.sign("body")));
    EXPECT_EQ(after.getDeviceId(), id);
}

TEST(DeviceKey, ReplacesADamagedIdOnceAndKeepsTheKeyOfThePlayer)
{
    support::TempFolder folder;
    const std::string publicKey = desktop::DeviceKey(folder.path()).getPublicKey();
    // The second id has the right length, 32, but no hexadecimal digits, so checking the length
    // alone would not be enough.
    for (const std::string& damaged : { std::string("\xFF\xFE\xFA"), std::string(32, '\0') }) {
        folder.write("device_id", damaged);
        const std::string id = desktop::DeviceKey(folder.path()).getDeviceId();
        EXPECT_THAT(id, testing::MatchesRegex("[0-9a-f]+"));
        EXPECT_EQ(id.size(), 32u);
        // Another object reads the same id, so the replacement was stored and not made up anew
        // each time.
        EXPECT_EQ(desktop::DeviceKey(folder.path()).getDeviceId(), id);
    }
    EXPECT_EQ(desktop::DeviceKey(folder.path()).getPublicKey(), publicKey);
}

}
