#pragma once

#include <atomic>
#include <concepts>
#include <cstddef>
#include <memory>
#include <utility>

namespace engine {

template <class T>
class Ref;

// The base of everything that is shared through Ref<T>. An object dies at its last reference, at once.
// References may be taken and dropped on any thread. It is born with the one that `make` hands out, so its constructor
// may take and drop others.
class RefCounted {
public:
    RefCounted() = default;
    RefCounted(const RefCounted&) = delete;
    RefCounted& operator=(const RefCounted&) = delete;

    void retain() const { references.fetch_add(1, std::memory_order_relaxed); }
    void release() const
    {
        if (references.fetch_sub(1, std::memory_order_acq_rel) == 1)
            destroy();
    }

    int getReferenceCount() const { return references.load(std::memory_order_relaxed); }

protected:
    virtual ~RefCounted() = default;

    // The last reference has gone.
    virtual void dispose() const { delete this; }

private:
    template <class T, class... Arguments>
    friend Ref<T> make(Arguments&&... arguments);
    static void* operator new(size_t size) { return ::operator new(size); } // only `make` knows of the first reference

    template <class T>
    friend class WeakRef;
    struct Lifeline;

    void destroy() const;
    std::shared_ptr<Lifeline> getLifeline() const;
    static bool retainIfAlive(Lifeline& lifeline);

    mutable std::atomic<int> references = 1;
    mutable std::shared_ptr<Lifeline> lifeline;
};

// An owning pointer to a RefCounted. The count lies in the object, so a plain pointer can always become a Ref.
// A named Ref passes as a plain pointer; a temporary one doesn't, since that pointer would dangle.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target)
        : object(target)
    {
        if (object)
            object->retain();
    }
    Ref(const Ref& other)
        : Ref(other.object)
    {
    }
    Ref(Ref&& other) noexcept
        : object(std::exchange(other.object, nullptr))
    {
    }
    template <class U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other)
        : Ref(other.get())
    {
    }
    ~Ref()
    {
        if (object)
            object->release();
    }

    Ref& operator=(Ref other) noexcept
    {
        std::swap(object, other.object);
        return *this;
    }

    T* get() const { return object; }
    T* operator->() const { return object; }
    T& operator*() const { return *object; }
    explicit operator bool() const { return object; }
    operator T*() const& { return object; }
    operator T*() const&& = delete;

    bool operator==(std::nullptr_t) const { return !object; }
    template <class U>
    bool operator==(const Ref<U>& other) const
    {
        return object == other.get();
    }
    template <class U>
    bool operator==(U* other) const
    {
        return object == other;
    }

private:
    T* object = nullptr;
};

// Knows an object without keeping it alive: what a late callback holds of its screen.
template <class T>
class WeakRef {
public:
    WeakRef() = default;
    WeakRef(T* target)
        : object(target)
        , lifeline(target ? target->getLifeline() : nullptr)
    {
    }
    template <class U>
    WeakRef(const Ref<U>& target)
        : WeakRef(target.get())
    {
    }

    // The object, or null once it has died.
    Ref<T> lock() const
    {
        if (!lifeline || !RefCounted::retainIfAlive(*lifeline))
            return nullptr;
        Ref<T> alive(object);
        object->release();
        return alive;
    }

private:
    T* object = nullptr;
    std::shared_ptr<RefCounted::Lifeline> lifeline;
};

template <class T>
WeakRef<T> weak(T* object)
{
    return WeakRef<T>(object);
}

template <class T>
WeakRef<T> weak(const Ref<T>& object)
{
    return WeakRef<T>(object.get());
}

// A callback that does nothing once `owner` has died and holds it while it runs, so `call` may capture `this`:
//     send(request, whileAlive(this, [this](bool succeeded) { showResult(succeeded); }));
template <class T, class Call>
auto whileAlive(T* owner, Call call)
{
    return [owner = weak(owner), call = std::move(call)]<class... Arguments>(Arguments&&... arguments)
        requires std::invocable<const Call&, Arguments...>
    {
        if (auto alive = owner.lock())
            call(std::forward<Arguments>(arguments)...);
    };
}

// A new object whose constructor does all the work.
template <class T, class... Arguments>
Ref<T> make(Arguments&&... arguments)
{
    Ref<T> object(new T(std::forward<Arguments>(arguments)...));
    static_cast<const RefCounted&>(*object).release();
    return object;
}

// Two-phase creation: constructs, then calls the public `init`, in which virtual functions and references to the
// object already work. Null when `init` fails.
template <class T, class... Arguments>
Ref<T> create(Arguments&&... arguments)
{
    Ref<T> object = make<T>();
    if (!object->init(std::forward<Arguments>(arguments)...))
        return nullptr;
    return object;
}

}
