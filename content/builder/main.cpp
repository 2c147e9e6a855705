#include "content/builder/Steps.h"

#include <fmt/core.h>

#include <cstdio>

int main(int count, char** arguments)
try {
    if (count != 3) {
        fmt::print(stderr, "usage: build-content SOURCE_DIR OUT_DIR\n");
        return 2;
    }
    if (const int made = content::Build(arguments[1], arguments[2]).run(content::getSteps()))
        fmt::print("content: made {} files\n", made);
    return 0;
} catch (const std::exception& fault) {
    fmt::print(stderr, "content error: {}\n", fault.what());
    return 1;
}
