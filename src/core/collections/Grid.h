#pragma once

namespace orvanta {

// A table of cells, indexed (x, y) from 0.
template <class T> class Grid {
public:
    Grid() = default;
    Grid(int32_t width, int32_t height, const T& value = {})
        : _width(width)
        , _height(height)
        , _cells(static_cast<size_t>(width) * height, value) {}

    int32_t Width() const { return _width; }
    int32_t Height() const { return _height; }
    bool Contains(int32_t x, int32_t y) const { return x >= 0 && y >= 0 && x < _width && y < _height; }

    // The caller makes sure that the grid contains the cell.
    decltype(auto) operator()(int32_t x, int32_t y) { return _cells[static_cast<size_t>(x) * _height + y]; }
    decltype(auto) operator()(int32_t x, int32_t y) const { return _cells[static_cast<size_t>(x) * _height + y]; }

    void Fill(const T& value) { std::fill(_cells.begin(), _cells.end(), value); }

private:
    int32_t _width = 0, _height = 0;
    std::vector<T> _cells;
};

} // namespace orvanta
