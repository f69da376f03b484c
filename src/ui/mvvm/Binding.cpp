/*
 * Keeps a binding on the view model its holder carries at the moment. Start binds, hooks into the
 * holder's OnModelChanged, hands the holder a reference and reports once; after that each change
 * of model runs Unbind, Bind and OnModelChanged in this order. Member bindings find a property
 * through ViewModelService and listen to it, method bindings find a function and wait for Call.
 */
#include "ui/mvvm/Binding.h"

#include "engine/base/ClassInfo.h"
#include "engine/base/Error.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

Binding::Binding(BindingParameters parameters) : Parameters(std::move(parameters)) {}
Binding::~Binding() = default;

void Binding::Start() {
    Ref<Binding> self(this);
    // Comes first, for it throws when the holder is null: a binding that fails is neither hooked
    // into the holder nor kept by it.
    Bind();
    Parameters.ModelHolderBase->OnModelChanged.Add(this, &Binding::HandleModelChanged);
    Parameters.ModelHolderBase->Keep(self);
    OnModelChanged();
}

void Binding::Dispose() {
    // LetGo may drop the last other reference; this one lasts until the function returns.
    Ref<Binding> self(this);
    Unbind();
    if (ViewModelHolderBase* holder = Parameters.ModelHolderBase.Get()) {
        holder->OnModelChanged.Remove(this, &Binding::HandleModelChanged);
        holder->LetGo(this);
    }
}

void Binding::HandleModelChanged() {
    Unbind();
    Bind();
    OnModelChanged();
}

MemberBinding::MemberBinding(BindingParameters parameters, BindingSource source)
    : Binding(std::move(parameters))
    , _bindingSource(std::move(source)) {}

IProperty* MemberBinding::FindMember() {
    if (!Parameters.ModelHolderBase)
        throw ArgumentError("ModelHolderBase", "ModelHolder is null " + _bindingSource.Path);
    if (Parameters.Target.empty()) throw ArgumentError("Target", "Binding target is null " + _bindingSource.Path);
    Ref<IViewModel> model = Parameters.ModelHolderBase->ViewModel();
    IProperty* member = ViewModelService::Instance().GetProperty(model.get(), Parameters.Target);
    // Replaced only after the lookup: when that throws, Property still points into the old model,
    // which _model then keeps alive.
    _model = std::move(model);
    return member;
}

void MemberBinding::ThrowWrongKind() const {
    throw ConversionError(Parameters.Target + " is no member that " + _bindingSource.TypeName + " can show, at " +
                          _bindingSource.Path);
}

void ValueBinding::Subscribe() {
    if (Property) Property->OnValueChanged.Add(this, &ValueBinding::OnModelChanged);
}

void ValueBinding::Unsubscribe() {
    if (Property) Property->OnValueChanged.Remove(this, &ValueBinding::OnModelChanged);
}

void MethodBinding::Bind() {
    if (!Parameters.ModelHolderBase)
        throw MissingObjectError(std::string(ClassInfo::Of(*this).Name()) + " -> ModelHolderBase == null");
    _model = Parameters.ModelHolderBase->ViewModel();
    const BindableMethod* method = ViewModelService::Instance().GetMethodInfo(_model.get(), Parameters.Target);
    if (method && !Fits(*method))
        throw ArgumentError("Target", Parameters.Target + " takes other arguments than its callback passes");
    // A refusal above leaves it null, as the start or Unbind left it, and Call then does nothing.
    Action = method;
}

void MethodBinding::Unbind() {
    Action = nullptr;
    _model = nullptr;
}

void MethodBinding::Call(std::span<const Value> arguments) {
    if (!Action) return;
    // The call may replace the model.
    Ref<IViewModel> model = _model;
    Action->Call(*model, arguments);
}

bool CommandBinding::Fits(const BindableMethod& method) const {
    return method.Parameters == 0;
}

// A function of one float gets a float, but a bool is refused: types must match exactly unless the
// function takes a Value, or takes objects and is passed one. The count goes first, so Parameter
// is read only when there is one.
bool TakesOne(const BindableMethod& method, const std::type_info& type, bool isObject) {
    return method.Parameters == 1 &&
           (*method.Parameter == type || *method.Parameter == typeid(Value) || (isObject && method.TakesObjects));
}

} // namespace orvanta
