#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

class Schedule;

// An entry of the other menu, with its submenu inside it. The whole menu is the row "other_menu".
class OtherMenuMaster : public JsonRow<OtherMenuMaster, MasterTypes::TYPE_OTHER_MENU> {
public:
    enum Platform { ANY, IOS, ANDROID, GOOGLE, AMAZON, KDDI };

    explicit OtherMenuMaster(Source source);

    std::string getName() const { return text("name"); }
    std::string getUrl() const { return text("url"); }
    std::string getWebUrl() const { return text("web_url"); }
    std::string getIgnoreVersion() const { return text("ignore_version"); }
    Platform getPlatform() const { return platform; }
    std::vector<std::shared_ptr<Schedule>> getSchedules() const;
    auto getChildren() const { return children<OtherMenuMaster>("children"); }
    bool hasChildren() const { return !objects("children").empty(); }

    // Whether it is shown on this device, in this version, now.
    bool isVisible() const;

    // The url's parts; the path has the query. All three are empty for a url without "://".
    const std::string& getScheme() const { return scheme; }
    const std::string& getHost() const { return host; }
    const std::string& getPath() const { return path; }

    // What it opens: a built-in screen, a web page or another application.
    bool isKorvanNativeScheme() const { return scheme == "korvan-native"; }
    bool isHttpScheme() const;
    bool isAppScheme() const { return !scheme.empty() && !isKorvanNativeScheme() && !isHttpScheme(); }

    // Which built-in screen.
    bool isInfo() const { return host == "info"; }
    bool isInvite() const { return host == "invite"; }
    bool isOption() const { return host == "option"; }
    bool isChangeName() const { return host == "change_name"; }
    bool isCampaign() const { return host == "campaign"; }
    bool isAchievement() const { return host == "achievement"; }
    bool isInquiry() const { return host == "inquiry"; }
    bool isUserMigration() const { return host == "user_migration"; }
    bool isTop() const { return host == "top"; }
    bool isAgeConfirm() const { return host == "age_confirm"; }
    bool isPurchaseHistory() const { return host == "purchase_history"; }
    bool isUserAgreement() const { return host == "user_agreement"; }
    bool isLicense() const { return host == "license"; }
    bool isDataRecovery() const { return host == "data_recovery"; }
    bool isAccountVerity() const { return host == "account_verify"; }

private:
    void splitUrl();

    Platform platform = ANY;
    std::string scheme;
    std::string host;
    std::string path;
};

}
