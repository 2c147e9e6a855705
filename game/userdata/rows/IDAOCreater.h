#pragma once

namespace korvan {

class DatabaseDAO;

// Supplies the database object of one row type. It makes the object once, with its table, and owns it.
class IDAOCreater {
public:
    virtual ~IDAOCreater() = default;
    virtual DatabaseDAO* getDAOInstance() = 0;
};

}
