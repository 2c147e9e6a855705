/*
 * Gives a table its name and hands it out through a creator that owns it.
 */
#pragma once

#include "game/userdata/rows/DatabaseDAO.h"
#include "game/userdata/rows/IDAOCreater.h"

namespace korvan {

// A table of the player's state, in a file named after it.
class UserSimpleDAO : public DatabaseDAO {
public:
    // Tables keep their connection open unless the caller asks otherwise.
    explicit UserSimpleDAO(const std::string& tableName, Connection connection = Connection::KeptOpen)
        : DatabaseDAO(tableName, connection)
        , tableName(tableName)
    {
    }

    std::string getTableName() const override { return tableName; }

private:
    bool startsAnew() const override { return true; }

    const std::string tableName;
};

template <class DAO>
class UserDAOCreater : public IDAOCreater {
public:
    explicit UserDAOCreater(const auto&... arguments)
        : dao(arguments...)
    {
    }

    // The pointer leads into this creator, so it is valid only as long as the creator lives.
    DatabaseDAO* getDAOInstance() override { return &dao; }

private:
    DAO dao;
};

using UserSimpleDAOCreater = UserDAOCreater<UserSimpleDAO>;

}
