#pragma once

#include <string>
#include <vector>

namespace korvan {

// The game calls that the server may have carried out without the device having heard so. While there is one, the
// device doesn't know what its player owns, and fetches that anew before it asks for anything else. The very same call
// may go out as it is: the server knows it again, and gives the answer that was lost.
class LostAnswers {
public:
    struct Call {
        std::string path;
        std::string params;

        bool operator==(const Call&) const = default;
    };

    // The call whose answer holds all that the player owns.
    static constexpr char REFETCH[] = "user_data";

    bool areMissing() const { return !calls.empty(); }
    // Whether the server's chain of signatures may have moved on without the device. A harmless call moves it too.
    bool mayHaveMovedChain() const { return hasMovedChain || areMissing(); }
    bool demandRefetchBefore(const Call& call) const;

    void noteLost(const Call& call);

    // True when it has brought what the device may have missed.
    bool noteHeard(const Call& call);

private:
    std::vector<Call> calls; // one, and the refetch when that got no answer either
    bool hasMovedChain = false;
};

}
