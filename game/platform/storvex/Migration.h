/*
 * Holds what the service tells about moving an account to another device: the outside accounts
 * that can be used, and the source account that a check has found. The values are set once at
 * construction and only read afterwards. A result found by code has a type of its own but adds no
 * data to the general one.
 */
#pragma once

#include "game/platform/storvex/Balance.h"

#include <string>
#include <utility>

namespace storvex {

// An outside account by which the player can move to another device.
class Migration3rdPartyUserAccount {
public:
    // There is no default constructor, so a vector of these has to be filled by adding elements,
    // not by resizing.
    Migration3rdPartyUserAccount(int platform, std::string hashedAccountId, int status)
        : fields{ platform, std::move(hashedAccountId), status }
    {
    }

    int platform() const { return fields.platform; }
    const std::string& hashedAccountId() const { return fields.hashedAccountId; }
    int status() const { return fields.status; }

private:
    struct Fields {
        int platform = 0;
        std::string hashedAccountId;
        int status = 0;
    };
    Fields fields;
};

// The account that a move takes over.
class MigrationVerifyResult {
public:
    MigrationVerifyResult() = default;
    // Three strings in a row: token, UUID, XUID. Only their position tells them apart.
    MigrationVerifyResult(std::string migrationToken, std::string sourceUUID, std::string sourceXUID, Balance balance)
        : fields{ std::move(migrationToken), std::move(sourceUUID), std::move(sourceXUID), balance }
    {
    }

    const std::string& migrationToken() const { return fields.migrationToken; }
    const std::string& sourceUUID() const { return fields.sourceUUID; }
    const std::string& sourceXUID() const { return fields.sourceXUID; }
    Balance balance() const { return fields.balance; }

private:
    struct Fields {
        std::string migrationToken;
        std::string sourceUUID;
        std::string sourceXUID;
        Balance balance;
    };
    Fields fields;
};

// The same, found by a code and a password.
class MigrationCodeVerifyResult : public MigrationVerifyResult {
public:
    using MigrationVerifyResult::MigrationVerifyResult;
    // Has to be declared, because the constructor below suppresses the implicit one and a base's
    // default constructor isn't inherited.
    MigrationCodeVerifyResult() = default;
    // The inherited constructors leave out copying from the base, so this conversion needs its
    // own.
    explicit MigrationCodeVerifyResult(const MigrationVerifyResult& result)
        : MigrationVerifyResult(result)
    {
    }
};

}
