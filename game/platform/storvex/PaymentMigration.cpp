// How the player's account with the payment service moves to another device.
#include "game/platform/storvex/Operation.h"
#include "game/platform/storvex/Payment.h"

namespace storvex {

namespace jni = engine::jni;

namespace {

constexpr Service PAYMENT{ "net.olvane.storvex.payment", "Payment", "net/olvane/storvex/payment/PaymentListener" };
constexpr char RESULT_CLASS[] = "net/olvane/storvex/payment/migration/MigrationVerifyResult";

constexpr char TEXT[] = "Ljava/lang/String;";
constexpr char TWO_TEXTS[] = "Ljava/lang/String;Ljava/lang/String;";
constexpr char OUTSIDE_ACCOUNT[] = "ILjava/lang/String;Ljava/lang/String;";

constexpr Operation REQUEST_CODE{ PAYMENT, "requestMigrationCode", "I", "RequestMigrationCodeListener" };
constexpr Operation REGISTER_PASSWORD{ PAYMENT, "registerMigrationPassword", TEXT,
    "RegisterMigrationPasswordListener" };
constexpr Operation VERIFY_CODE{ PAYMENT, "verifyMigrationCode", TWO_TEXTS, "VerifyMigrationCodeListener" };
constexpr Operation REGISTER_ACCOUNT{ PAYMENT, "registerMigrationUserAccount", TWO_TEXTS,
    "RegisterMigrationUserAccountListener" };
constexpr Operation VERIFY_ACCOUNT{ PAYMENT, "verifyMigrationUserAccount", TWO_TEXTS,
    "VerifyMigrationUserAccountListener" };
constexpr Operation REQUEST_OUTSIDE{ PAYMENT, "request3rdPartyUserAccount", "", "Request3rdPartyUserAccountListener" };
constexpr Operation REGISTER_OUTSIDE{ PAYMENT, "register3rdPartyUserAccount", OUTSIDE_ACCOUNT,
    "Register3rdPartyUserAccountListener" };
constexpr Operation UNREGISTER_OUTSIDE{ PAYMENT, "unregister3rdPartyUserAccount", "I",
    "Unregister3rdPartyUserAccountListener" };
constexpr Operation CLEAR_OUTSIDE{ PAYMENT, "clear3rdPartyUserAccount", OUTSIDE_ACCOUNT,
    "Clear3rdPartyUserAccountListener" };
constexpr Operation VERIFY_OUTSIDE{ PAYMENT, "verify3rdPartyUserAccount", OUTSIDE_ACCOUNT,
    "Verify3rdPartyUserAccountListener" };
constexpr Operation REQUEST_MIGRATION{ PAYMENT, "requestMigration",
    "Lnet/olvane/storvex/payment/migration/MigrationVerifyResult;", "RequestMigrationListener" };

}

std::vector<std::string> Payment::getGoogleAccountNames() const
{
    const auto array = PAYMENT.get().call<jni::Object>("getGoogleAccountNames", "()[Ljava/lang/String;");
    const auto names = static_cast<jobjectArray>(array.get());
    std::vector<std::string> texts;
    for (int index = 0; index < jni::getLength(names); ++index)
        texts.push_back(jni::toString(jni::getEnv(), static_cast<jstring>(jni::getElement(names, index).get())));
    return texts;
}

void Payment::requestMigrationCode(int selector, Callback<std::string> onSuccess, FailureCallback onFailure)
{
    askOrFail(REQUEST_CODE, answers.requestMigrationCode, std::move(onSuccess), onFailure, selector);
}

void Payment::registerMigrationPassword(const std::string& password, DoneCallback onSuccess, FailureCallback onFailure)
{
    askOrFail(REGISTER_PASSWORD, answers.registerMigrationPassword, std::move(onSuccess), onFailure, password);
}

void Payment::verifyMigrationCode(const std::string& code, const std::string& password,
    Callback<MigrationCodeVerifyResult> onSuccess, FailureCallback onFailure)
{
    askOrFail(VERIFY_CODE, answers.verifyMigrationCode, std::move(onSuccess), onFailure, code, password);
}

void Payment::registerMigrationUserAccount(
    const std::string& account, const std::string& password, DoneCallback onSuccess, FailureCallback onFailure)
{
    askOrFail(
        REGISTER_ACCOUNT, answers.registerMigrationUserAccount, std::move(onSuccess), onFailure, account, password);
}

void Payment::verifyMigrationUserAccount(const std::string& account, const std::string& password,
    Callback<MigrationVerifyResult> onSuccess, FailureCallback onFailure)
{
    askOrFail(VERIFY_ACCOUNT, answers.verifyMigrationUserAccount, std::move(onSuccess), onFailure, account, password);
}

void Payment::requestMigration3rdPartyUserAccount(Callback<OutsideAccounts> onSuccess, FailureCallback onFailure)
{
    askOrFail(REQUEST_OUTSIDE, answers.request3rdPartyUserAccount, std::move(onSuccess), onFailure);
}

void Payment::registerMigration3rdPartyUserAccount(int platform, const std::string& account, const std::string& token,
    DoneCallback onSuccess, FailureCallback onFailure)
{
    askOrFail(REGISTER_OUTSIDE, answers.register3rdPartyUserAccount, std::move(onSuccess), onFailure, platform, account,
        token);
}

void Payment::unregisterMigration3rdPartyUserAccount(int platform, DoneCallback onSuccess, FailureCallback onFailure)
{
    askOrFail(UNREGISTER_OUTSIDE, answers.unregister3rdPartyUserAccount, std::move(onSuccess), onFailure, platform);
}

void Payment::clearMigration3rdPartyUserAccount(int platform, const std::string& account, const std::string& token,
    Callback<std::string> onSuccess, FailureCallback onFailure)
{
    askOrFail(
        CLEAR_OUTSIDE, answers.clear3rdPartyUserAccount, std::move(onSuccess), onFailure, platform, account, token);
}

void Payment::verifyMigration3rdPartyUserAccount(int platform, const std::string& account, const std::string& token,
    Callback<MigrationVerifyResult> onSuccess, FailureCallback onFailure)
{
    askOrFail(
        VERIFY_OUTSIDE, answers.verify3rdPartyUserAccount, std::move(onSuccess), onFailure, platform, account, token);
}

void Payment::requestMigration(const MigrationVerifyResult& source, DoneCallback onSuccess, FailureCallback onFailure)
{
    const jni::Object result = jni::construct(RESULT_CLASS, "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V",
        { source.migrationToken(), source.sourceUUID(), source.sourceXUID() });
    askOrFail(REQUEST_MIGRATION, answers.requestMigration, std::move(onSuccess), onFailure, result);
}

}
