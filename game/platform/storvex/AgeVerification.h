#pragma once

#include <string>
#include <utility>

namespace storvex {

enum class AgeGroup : int { UNSUBMITTED, UNDER_15, FROM_16_TO_19, OVER_20 };

std::string AgeGroupToString(AgeGroup group);

// The age that the payment service has on record for the player.
class AgeVerification {
public:
    AgeVerification(AgeGroup group, std::string date, double limit)
        : fields{ group, std::move(date), limit }
    {
    }

    AgeGroup group() const { return fields.group; }
    const std::string& date() const { return fields.date; }
    double limit() const { return fields.limit; }

private:
    struct Fields {
        AgeGroup group{};
        std::string date;
        double limit = 0; // what may be spent
    };
    Fields fields;
};

}
