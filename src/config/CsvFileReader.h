#pragma once

namespace orvanta {

struct CsvRow : std::vector<std::string> {
    std::string LineText;
};

class CsvFileReader { // comma-separated text, one row a line
public:
    explicit CsvFileReader(std::unique_ptr<std::istream> stream);
    explicit CsvFileReader(const std::string& filename);

    bool ReadRow(CsvRow& row); // false: an empty line, or no more

private:
    std::unique_ptr<std::istream> _stream;
};

} // namespace orvanta
