#pragma once
// Names of types as the compiler spells them: no registration, and equal in every run.

namespace orvanta {

namespace typenames {

template <class T> constexpr std::string_view Spelling() {
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_prefix(text.find("T = ") + 4);
    text.remove_suffix(1);
    return text;
}

// Where the own name starts, behind namespaces and outer classes, but not inside template arguments.
constexpr size_t OwnName(std::string_view spelling) {
    size_t own = 0;
    for (size_t i = 0, depth = 0; i < spelling.size(); ++i) {
        if (spelling[i] == '<' || spelling[i] == '(') ++depth;
        if (spelling[i] == '>' || spelling[i] == ')') --depth;
        if (depth == 0 && spelling[i] == ':') own = i + 1;
    }
    return own;
}

template <class T> struct Dotted { // "a::b" as "a.b"
    static constexpr auto Make() {
        std::array<char, Spelling<T>().size() + 1> text{};
        size_t size = 0;
        for (char c : Spelling<T>()) {
            if (c == ':' && size > 0 && text[size - 1] == '.') continue;
            text[size++] = c == ':' ? '.' : c;
        }
        return std::pair(text, size);
    }
    static constexpr auto text = Make();
};

} // namespace typenames

template <class T> constexpr std::string_view TypeName() { // "UIFormTop"
    std::string_view spelling = typenames::Spelling<T>();
    spelling.remove_prefix(typenames::OwnName(spelling));
    return spelling;
}

template <class T> constexpr std::string_view FullTypeName() { // namespaces and outer classes joined by "."
    return {typenames::Dotted<T>::text.first.data(), typenames::Dotted<T>::text.second};
}

} // namespace orvanta
