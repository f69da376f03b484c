#pragma once

#include "engine/base/Enums.h"
#include "engine/base/Fwd.h"

namespace orvanta {

// One argument of a format, as a look at the caller's value: it lives no longer than the call.
class FormatArg {
public:
    template <class T> FormatArg(const T& value) { Take(value); }
    std::string Text(std::string_view pattern = {}) const; // FormatError for an unknown pattern

private:
    enum class Kind : uint8_t { Text, Whole, Unsigned, Single, Real, Other };

    template <class T> void Take(const T& value) {
        if constexpr (std::is_same_v<T, bool>) {
            _text = value ? "True" : "False";
        } else if constexpr (std::is_same_v<T, char>) {
            _text = {&value, 1};
        } else if constexpr (std::is_integral_v<T>) {
            _kind = std::is_signed_v<T> ? Kind::Whole : Kind::Unsigned;
            _bytes = sizeof(T);
            _number.whole = static_cast<int64_t>(value);
        } else if constexpr (std::is_same_v<T, float>) {
            _kind = Kind::Single;
            _number.real = value;
        } else if constexpr (std::is_same_v<T, double>) {
            _kind = Kind::Real;
            _number.real = value;
        } else if constexpr (std::is_convertible_v<const T&, const char*>) {
            const char* text = value;
            _text = text ? text : "";
        } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
            _text = value;
        } else if constexpr (std::is_same_v<T, Value>) {
            TakeValue(value);
        } else if constexpr (requires { value.has_value(), *value; }) {
            if (value) Take(*value);
        } else {
            _kind = Kind::Other;
            _number.object = &value;
            _write = [](const void* object) { return TextOf(*static_cast<const T*>(object)); };
        }
    }

    template <class T> static std::string TextOf(const T& value) {
        if constexpr (std::is_enum_v<T>)
            return NameOf(value);
        else if constexpr (std::is_same_v<T, std::exception_ptr>)
            return OfError(value);
        else if constexpr (std::is_base_of_v<std::exception, T>)
            return value.what();
        else if constexpr (requires { value.ToText(); })
            return std::string(value.ToText());
        else if constexpr (requires { OfNumbers(value); })
            return OfNumbers(value);
        else if constexpr (boost::describe::has_describe_members<T>::value)
            return RecordText(value); // in Describe.h
        else if constexpr (requires { *value, value == nullptr; })
            return value == nullptr ? "" : TextOf(*value);
        else if constexpr (std::is_polymorphic_v<T>)
            return OfClass(typeid(value));
        else
            return std::string(TypeName<T>());
    }
    static std::string OfClass(const std::type_info& type);
    static std::string OfError(const std::exception_ptr& error);
    static std::string OfNumbers(const Vector2& vector); // "(1, 2)"
    static std::string OfNumbers(const Vector3& vector);

    void TakeValue(const Value& value);
    std::string Patterned(std::string_view pattern) const;

    Kind _kind = Kind::Text;
    uint8_t _bytes = 0; // of a whole number: what a negative one shows in hexadecimal
    std::string_view _text;
    union {
        int64_t whole;
        double real;
        const void* object;
    } _number{};
    std::string (*_write)(const void* object) = nullptr;
};

// Knows {0}, {0:pattern}, {{ and }}. Formats come from data and other people: arguments are never read as formats,
// surplus ones are ignored, a missing index or a lone brace is a FormatError. Patterns: 0, 0.00, 0.#, N0 to N5, F0 to
// F8, D2, D3, X2, x. Numbers have a point and groups a comma in every language.
std::string FormatList(std::string_view format, std::span<const FormatArg> args);
bool TryFormatList(std::string& result, std::string_view format, std::span<const FormatArg> args);

template <class... Args> std::string Format(std::string_view format, const Args&... args) {
    const std::array<FormatArg, sizeof...(Args)> list{FormatArg(args)...};
    return FormatList(format, list);
}
template <class... Args> bool TryFormat(std::string& result, std::string_view format, const Args&... args) {
    const std::array<FormatArg, sizeof...(Args)> list{FormatArg(args)...};
    return TryFormatList(result, format, list);
}

// The shortest digits that read back the same; no exponent between 1e-5 and 1e15, always with a point.
std::string NumberText(float number);
std::string NumberText(double number);

} // namespace orvanta
