#pragma once

namespace orvanta {

class Uri {
public:
    // Raises FormatError for a bad address.
    explicit Uri(std::string_view text);
    // Custom schemes count as well formed.
    static bool IsWellFormed(std::string_view text);

    std::string Scheme() const { return _scheme; }
    std::string Authority() const { return _authority; }
    // Gives lower case.
    std::string Host() const { return _host; }
    std::string Path() const { return _path; }
    // Includes its "?".
    std::string Query() const { return _query; }
    // Includes its "#".
    std::string Fragment() const { return _fragment; }
    std::string ToText() const;

    // Leaves letters, digits and - . _ ~ as they are.
    static std::string Escape(std::string_view text);
    // Turns "+" into a blank, and repairs broken UTF-8.
    static std::string Unescape(std::string_view text);

private:
    Uri() = default;
    bool Read(std::string_view text, uint32_t leniency);
    std::string _scheme, _authority, _host, _path, _query, _fragment;
};

} // namespace orvanta
