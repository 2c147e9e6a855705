#pragma once

#include <semaphore>

namespace korvan {

// Lets one `wait` pass for every `notify`.
class Semaphore {
public:
    explicit Semaphore(int count = 0)
        : permits(count)
    {
    }

    void notify() { permits.release(); }
    void wait() { permits.acquire(); }

private:
    std::counting_semaphore<> permits;
};

}
