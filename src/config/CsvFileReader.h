#pragma once

namespace orvanta {

struct CsvRow : std::vector<std::string> {
    std::string LineText;
};

// Reads comma-separated text, one row a line.
class CsvFileReader {
public:
    explicit CsvFileReader(std::unique_ptr<std::istream> stream);
    explicit CsvFileReader(const std::string& filename);

    // Returns false for an empty line, and at the end.
    bool ReadRow(CsvRow& row);

private:
    std::unique_ptr<std::istream> _stream;
};

} // namespace orvanta
