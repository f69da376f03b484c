#pragma once

namespace orvanta {

class ViewModelService {
public:
    static void Create();
};

} // namespace orvanta
