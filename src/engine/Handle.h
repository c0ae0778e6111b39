#pragma once

#include <concepts>
#include <memory>
#include <utility>

/// Something that can be destroyed while others still hold a handle to it: scene objects and components.
class Mortal
{
public:
    Mortal(const Mortal&) = delete;
    Mortal& operator=(const Mortal&) = delete;

protected:
    Mortal() = default;
    virtual ~Mortal() { *m_Alive = false; }

    /// From now on every handle reads as none, although the memory stays until the end of the frame.
    void Die() { *m_Alive = false; }
    bool IsAlive() const { return *m_Alive; }

private:
    template <class T>
    friend class Handle;
    std::shared_ptr<bool> m_Alive = std::make_shared<bool>(true);
};

/// A checked pointer to a scene object or component; reads as none once that is destroyed. Members hold handles,
/// arguments and locals may be plain pointers.
template <class T>
class Handle
{
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* target) : m_Target(target), m_Alive(target ? AliveFlag(target) : nullptr) {}
    template <class U>
    requires std::convertible_to<U*, T*> Handle(const Handle<U>& other) : Handle(other.Get()) {}

    T* Get() const { return m_Alive && *m_Alive ? m_Target : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    operator T*() const { return Get(); }

    bool operator==(const Handle& other) const { return Get() == other.Get(); }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return Get() == nullptr; }

private:
    static std::shared_ptr<bool> AliveFlag(const Mortal* target) { return target->m_Alive; }

    T* m_Target = nullptr;
    std::shared_ptr<bool> m_Alive;
};
