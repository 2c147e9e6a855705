#pragma once

#include "desktop/host/JavaValue.h"
#include "game/net/JsonRequest.h"

namespace desktop {

// What the payment service tells the game server of a player's monthly tickets, signed with the secret that both know.
class TicketNotice : public korvan::JsonRequest {
public:
    explicit TicketNotice(const JavaValue::List& tickets);

private:
    std::vector<std::string> constructHeaders() override;
    void dataReceivedImpl(const std::string&, const std::string&) override {}
};

}
