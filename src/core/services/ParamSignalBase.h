#pragma once

namespace orvanta {

// The base of the signals that carry one value.
template <class T> class ParamSignalBase {
public:
    explicit ParamSignalBase(T parameter) : _parameter(std::move(parameter)) {}
    const T& Parameter() const { return _parameter; }

private:
    T _parameter;
};

} // namespace orvanta
