#pragma once
#include <type_traits>
#include <utility>

/// Base of everything that others may watch through a `Ref` without owning it: scene objects, components, services.
class Watched {
public:
    Watched() = default;
    Watched(const Watched&) {}
    Watched& operator=(const Watched&) { return *this; }
    virtual ~Watched() { EndWatch(); }

    bool IsWatched() const { return _life && _life->holders > 1; }

protected:
    /// Makes every `Ref` to this object read as empty from now on. Destructors call it; the scene calls it earlier, so
    /// that no one meets a half-destroyed object.
    void EndWatch() {
        if (!_life) return;
        _life->alive = false;
        Release(std::exchange(_life, nullptr));
    }

private:
    template <class>
    friend class Ref;

    struct Life {
        int holders = 1;
        bool alive = true;
    };
    static Life* Hold(Life* life) {
        if (life) ++life->holders;
        return life;
    }
    static void Release(Life* life) {
        if (life && --life->holders == 0) delete life;
    }
    Life* Watch() const {
        if (!_life) _life = new Life;
        return Hold(_life);
    }

    mutable Life* _life = nullptr;
};

/// Called when code follows an empty `Ref`: throws a `std::logic_error` that names the `Ref`, if it is a field of a
/// component in the scene. `function`, the compiler's name for the called operator, tells the type of the missing
/// object.
[[noreturn]] void FollowedEmpty(const void* ref, const char* function);

/// Points at an object without owning it, and reads as empty once the object is destroyed. `T` may be an interface of a
/// `Watched` class.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(U* target) : _target(target) {
        if (!target) return;
        if constexpr (std::is_convertible_v<U*, const Watched*>)
            _life = static_cast<const Watched*>(target)->Watch();
        else
            _life = dynamic_cast<const Watched&>(*target).Watch();
    }
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other)
        : _target(other._target), _life(Watched::Hold(other._life)) {}
    Ref(const Ref& other) : _target(other._target), _life(Watched::Hold(other._life)) {}
    Ref(Ref&& other) noexcept
        : _target(std::exchange(other._target, nullptr)), _life(std::exchange(other._life, nullptr)) {}
    Ref& operator=(Ref other) noexcept {
        std::swap(_target, other._target);
        std::swap(_life, other._life);
        return *this;
    }
    ~Ref() { Watched::Release(_life); }

    T* Get() const { return _life && _life->alive ? _target : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        T* target = Get();
        if (!target) [[unlikely]]
            FollowedEmpty(this, __PRETTY_FUNCTION__);
        return *target;
    }
    explicit operator bool() const { return Get() != nullptr; }

    /// True when the `Ref` once pointed at an object that is gone; a `Ref` that was always empty is not lost.
    bool IsLost() const { return _life && !_life->alive; }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

private:
    template <class>
    friend class Ref;
    T* _target = nullptr;
    Watched::Life* _life = nullptr;
};
