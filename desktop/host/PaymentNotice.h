#pragma once

#include "game/net/JsonRequest.h"

namespace desktop {

// What the payment service tells the game server, or asks of it, signed with the secret that both know.
class PaymentNotice : public korvan::JsonRequest {
public:
    explicit PaymentNotice(const std::string& path);

private:
    std::vector<std::string> constructHeaders() override;
    void dataReceivedImpl(const std::string&, const std::string&) override {}
};

}
