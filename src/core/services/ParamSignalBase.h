#pragma once

namespace orvanta {

template <class T> class ParamSignalBase { // base of the signals that carry one value
public:
    explicit ParamSignalBase(T parameter) : _parameter(std::move(parameter)) {}
    const T& Parameter() const { return _parameter; }

private:
    T _parameter;
};

} // namespace orvanta
