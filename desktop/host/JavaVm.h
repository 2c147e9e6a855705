#pragma once

#include "desktop/host/MethodTable.h"

#include <jni.h>

namespace desktop {

// A Java VM without Java: JNI's function tables, filled from C++. Strings, boxed longs and hash maps are built in;
// every other method is answered from a table. While it lives, it is the VM that the engine calls.
class JavaVm {
public:
    explicit JavaVm(MethodTable& methods);
    ~JavaVm(); // waits for calls that other threads are making

    JavaVm(const JavaVm&) = delete;
    JavaVm& operator=(const JavaVm&) = delete;

    // An array of that class's objects, as a Java method would hand it to the game.
    static jobjectArray newArray(const std::string& elementClass, JavaValue::List elements);

    // Local references that nobody has deleted yet. A phone allows a thread only a few hundred.
    static int countLocalReferences();
};

}
