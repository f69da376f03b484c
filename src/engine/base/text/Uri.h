#pragma once

namespace orvanta {

class Uri { // an absolute address
public:
    explicit Uri(std::string_view text);             // FormatError
    static bool IsWellFormed(std::string_view text); // custom schemes count

    std::string Scheme() const { return _scheme; }
    std::string Authority() const { return _authority; }
    std::string Host() const { return _host; } // lower case
    std::string Path() const { return _path; }
    std::string Query() const { return _query; }       // with its "?"
    std::string Fragment() const { return _fragment; } // with its "#"
    std::string ToText() const;

    static std::string Escape(std::string_view text);   // leaves letters, digits and - . _ ~
    static std::string Unescape(std::string_view text); // "+" becomes a blank, broken UTF-8 is repaired

private:
    Uri() = default;
    bool Read(std::string_view text, uint32_t leniency);
    std::string _scheme, _authority, _host, _path, _query, _fragment;
};

} // namespace orvanta
