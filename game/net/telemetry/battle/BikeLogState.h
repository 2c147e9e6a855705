#pragma once

namespace korvan {

// The number of one battle log, and how far it has come.
class BikeLogState {
public:
    enum Status { CREATED, RECORDING, SAVED };

    explicit BikeLogState(int number = 0)
        : number(number)
    {
    }

    void recording() { state = RECORDING; }
    void saved() { state = SAVED; }

    int getNumber() const { return number; }
    Status getState() const { return state; }

private:
    int number;
    Status state = CREATED;
};

}
