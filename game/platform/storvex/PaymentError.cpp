#include "game/platform/storvex/PaymentError.h"

#include <fmt/format.h>

#include <algorithm>

namespace storvex {

namespace {

struct KnownError {
    int code;
    const char* message;
};

constexpr KnownError KNOWN_ERRORS[] = {
    { 1, "入力した引数が正しくありません。" },
    { 14, "ユーザが無効になっています。" },
    { 20, "引き継ぎ済みの端末のため使用できません。" },
    { 1000, "通信エラーが発生しました。" },
    { 7002, "引き継ぎコードが登録されていません。" },
    { 7003, "引き継ぎパスワードが登録されていません。" },
    { 7004, "引継ぎコードとパスワードの検証に失敗しました。" },
    { 7005, "引継ぎコードとパスワードの検証失敗が規定回数に達しました。" },
    { 7012, "アカウントまたはパスワードが一致しません。" },
    { 7013, "アカウントとパスワードの検証失敗が規定回数に達しました。" },
    { 8004, "引き継ぎがロックされています。" },
    { 8022, "アカウントのフォーマットが不正です。" },
    { 10001, "入力した引数が正しくありません。" },
    { 10006, "システムがメンテナンス中です。" },
    { 10007, "ユーザが無効になっています。" },
    { 16002, "課金上限を超過するため、購入できません。" },
    { 16005, "ジェム残高を超過するため、購入できません。" },
    { 16007, "サポートされていない国または通貨です。" },
    { 16008, "チケットは同一の特典権のチケットがまだ有効な為、購入できません。" },
    { 16009, "通算のチケット有効期間が180日を超えてしまう為、購入できません。" },
    { 17002, "そのジェムはすでに付与済みです。" },
    { 17007, "その課金は保護者ユーザの許可待ちの状態です。" },
    { 17100, "課金がキャンセルされました。" },
    { 17214, "端末の課金機能は使えません。" },
    { 17219, "すでに処理中です。" },
    { 20001, "指定した年齢帯と誕生日が合っていません。 " },
    { 21001, "指定した年齢帯と誕生日が合っていません。" },
    { 21004, "未成年ユーザの誕生日は変更できません。" },
};

}

std::string PaymentError::errorMessage() const
{
    if (errorLevel() == ErrorLevelType::INTERNAL)
        return fmt::format("システムに内部エラーが発生しました。エラーコード:{}", errorCode());

    const auto* known = std::ranges::find(KNOWN_ERRORS, errorCode(), &KnownError::code);
    return errorLevel() == ErrorLevelType::CODED && known != std::end(KNOWN_ERRORS) ? known->message
                                                                                    : fields.errorMessage;
}

}
