#pragma once

#include "ui/mvvm/ViewModelHolder.h"
#include "ui/skins/CardItemViewModelBase.h"

namespace orvanta {

class SetModuleViewModel : public SetModuleViewModelBase { // the slot for a module on a building's card
    BOOST_DESCRIBE_CLASS(SetModuleViewModel, (SetModuleViewModelBase), (), (), ())
};

class SetModuleViewModelHolder : public ViewModelHolder<SetModuleViewModel> {
    BOOST_DESCRIBE_CLASS(SetModuleViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
