#pragma once
#include <cassert>

/// Base class for services of which the running application has just one, reached without being handed around:
/// `Clock::Get()`. Such an object is current from its construction to its end, so tests can make just the parts they
/// need, one after another.
template <class T>
class Current {
public:
    static T& Get() {
        assert(_current && "nothing of this type is running");
        return *_current;
    }
    static bool Exists() { return _current != nullptr; }

    Current(const Current&) = delete;
    Current& operator=(const Current&) = delete;

protected:
    Current() {
        assert(!_current && "there can be only one at a time");
        _current = static_cast<T*>(this);
    }
    ~Current() { _current = nullptr; }

private:
    static inline T* _current = nullptr;
};
