#pragma once

namespace orvanta {

// The one object of a plain class, made at its first use.
template <class T> class ClassSingleton {
public:
    static T& instance() {
        if (!_instance) {
            _instance = std::make_unique<T>();
        }
        return *_instance;
    }
    static T& get() { return instance(); }
    static T& Create() { return instance(); }
    static void Destroy() { _instance.reset(); }
    static bool isInstantinated() { return _instance != nullptr; }
    void OnApplicationQuit() { Destroy(); }

private:
    static inline std::unique_ptr<T> _instance;
};

} // namespace orvanta
