#pragma once

namespace korvan {

// Gives a class its `getInstance`: one object, made at first use on any thread, that lives as long as the process.
template <class Service>
class Singleton {
public:
    static Service* getInstance()
    {
        static auto* instance = new Service;
        return instance;
    }

    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

protected:
    Singleton() = default;
};

}
