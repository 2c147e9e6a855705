#pragma once

#include "content/builder/master/MasterSources.h"
#include "content/builder/source/Line.h"

namespace content {

// Which fields of the master tables hold ids of which table, as content/master/references.txt declares it.
class References {
public:
    explicit References(const std::vector<Line>& lines);

    // Throws for the first id that leads nowhere.
    void check(const MasterSources& sources) const;

private:
    struct Checked {
        const MasterSources& sources;
        const std::string& type;
        const SourceRow& row;
    };

    void checkValue(const Checked& checked, std::string_view field, json_t* value) const;
    void checkId(const Checked& checked, std::string_view field, std::string_view id) const;
    const std::string* findTarget(std::string_view type, std::string_view field) const;

    // By "field" or "type.field".
    std::map<std::string, std::string, std::less<>> targets;
};

}
