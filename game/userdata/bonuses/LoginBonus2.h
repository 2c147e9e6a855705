#pragma once

#include "game/base/Json.h"

#include <limits>

namespace korvan {

// A login bonus that the server has granted. Its campaign id is emptied once the player has seen it.
class LoginBonus2 {
public:
    static constexpr int UNLIMITED = std::numeric_limits<int>::max();

    // The ids of their rows.
    static constexpr char ORDINARY[] = "loginbonus2";
    static constexpr char OF_MONTHLY_TICKET[] = "monthly_ticket_login_bonus";

    LoginBonus2() = default;
    explicit LoginBonus2(json_t* row);
    static std::shared_ptr<LoginBonus2> create(json_t* row) { return std::make_shared<LoginBonus2>(row); }

    const std::string& getLoginBonusCampaignId() const { return campaignId; }
    void setLoginBonusCampaignId(std::string id) { campaignId = std::move(id); }
    // The campaign's first day is 1.
    int getLoginDayCount() const { return loginDayCount; }
    void setLoginDayCount(int count) { loginDayCount = count; }
    int getRestLoginBonusCount() const { return restLoginBonusCount; }
    void setRestLoginBonusCount(int count) { restLoginBonusCount = count; }

    JsonPtr toJson() const;

    bool save() const { return saveAs(ORDINARY); }
    bool saveMonthlyTicketLoginBonus() const { return saveAs(OF_MONTHLY_TICKET); }

private:
    bool saveAs(const char* rowId) const;

    std::string campaignId;
    int loginDayCount = 0;
    int restLoginBonusCount = 0;
};

}
