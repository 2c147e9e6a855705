#pragma once

#include "game/master/store/MasterTables.h"
#include "game/userdata/rows/DatabaseDAO.h"
#include "game/userdata/rows/IDAOCreater.h"

namespace korvan {

// The row database of a JSON master table in the folder of one version. It is read once, so it isn't kept open.
class SimpleDAO : public DatabaseDAO {
public:
    SimpleDAO(const std::string& folder, const JsonTableInfo& table)
        : DatabaseDAO(FullPath{ folder + "/" + table.getFileName() }, Connection::PerOperation)
        , table(table)
    {
    }

    std::string getTableName() const override { return table.getTableName(); }

private:
    const JsonTableInfo table;
};

class SimpleDAOCreater : public IDAOCreater {
public:
    SimpleDAOCreater(const std::string& folder, const JsonTableInfo& table)
        : dao(folder, table)
    {
    }

    DatabaseDAO* getDAOInstance() override { return &dao; }

private:
    SimpleDAO dao;
};

}
