#pragma once

#include "game/master/row/MasterCache.h"

namespace korvan {

// Wraps the base of a typed row that is costly to build or often asked for: `get` then hands out one object an id for
// as long as the tables stay the same.
//
//     class SkillMaster : public SharedRow<PackedRow<SkillMaster, rows::Skill>>
//
// Relations to such a row need no member: a getter just calls its `get`, so rows that name one another never own one
// another.
template <class Base>
class SharedRow : public Base {
public:
    using Base::Base;

    static auto get(const std::string& id) { return decltype(Base::get(id))(cache().get(id, Base::get)); }

    static void clearCache() { cache().clear(); }

private:
    static auto& cache()
    {
        static MasterCache<typename decltype(Base::get(""))::element_type> objects;
        return objects;
    }
};

}
