#pragma once

#include <map>
#include <string>

namespace korvan {

// For tracing an integer state: knows the states' names and counts how often the same one is set in a row.
class StateMachineTracer {
public:
    static StateMachineTracer* getInstance();

    // A state keeps its first name.
    void Register(int state, const std::string& name) { names.emplace(state, name); }
    std::string getName(int state) const;

    void setAsInited() { isSetUp = true; }
    bool IsInit() const { return isSetUp; }

    // Returns how often `state` has been repeated: 0 when it is new.
    int setState(int state);

private:
    std::map<int, std::string> names;
    bool isSetUp = false;
    int currentState = -1;
    int repeats = 0;
};

}
