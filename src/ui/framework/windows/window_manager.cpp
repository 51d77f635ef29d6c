#include "ui/framework/windows/window_manager.h"

#include <algorithm>

#include "engine/scene/template.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/text/string_color_extension.h"
#include "interaction/interaction_system.h"
#include "ui/framework/tips/currency_confirmation_tip.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/passing_window.h"
#include "ui/framework/windows/window_errors_controller.h"
#include "ui/framework/windows/window_manager_helper.h"

// ---- templates

void WindowsList::LoadWindows() {
    _templates = WindowManagerHelper::AllWindows();
}

const std::string* WindowsList::GetWindowPrefab(const ComponentType& type) const {
    const auto found = _templates.find(&type);
    if (found != _templates.end()) return &found->second;
    CloudServicesManager::CrashReport.DoubleLog("Window prefab " + StringColorExtension::ToBlue(type.name) +
                                                " is null");
    return nullptr;
}

// ---- instances

WindowManager::WindowManager() {
    AssignPresent();
}

Routine WindowManager::Load(GameState state) {
    Initialize(this);
    _windowsList.LoadWindows();
    if (state == GameState::ReloadWithNewSave) ForgetPlayer();
    co_await NextFrame();
    _onOpen = _openWindowEvent.Subscribe(this, [this](const WindowQueue& request) { OnOpenWindowEvent(request); });
    _onClose = _closeWindowEvent.Subscribe(this, [this](const WindowQueue* topmost) { OnCloseWindowEvent(topmost); });
}

void WindowManager::Unload(GameState) {
    _openWindowEvent.Unsubscribe(_onOpen);
    _closeWindowEvent.Unsubscribe(_onClose);
}

/// Takes on the windows of the start scene, which are there before any request.
void WindowManager::AssignPresent() {
    for (const auto& child : UISystem::Canvas().GameObject().Children())
        if (IWindow* window = child->Get<IWindow>()) Assign(*window);
}

void WindowManager::Assign(IWindow& window) {
    _instances[&window.Type()] = &window;
    window.CleanedUpEvent.Subscribe(this, [this, &window] { OnCleanedUp(window); });
    window.InitializedEvent.Subscribe(this, [&window] { UISystem::StateService().SetCurrent(window.State()); });
}

IWindow* WindowManager::AssignPrefab(const ComponentType& type) {
    const std::string* name = _windowsList.GetWindowPrefab(type);
    Object* object = name ? Templates::Get().Create(*name, &UISystem::Canvas().GameObject()) : nullptr;
    IWindow* window = object ? object->Get<IWindow>() : nullptr;
    if (!window) return nullptr;
    object->Name = type.name;
    object->SetActive(false);
    WindowManagerHelper::NormalizeInstantiateObject(*object);
    Assign(*window);
    return window;
}

IWindow* WindowManager::Find(const ComponentType& type) {
    if (!Instance()) return nullptr;
    const auto found = Instance()->_instances.find(&type);
    return found == Instance()->_instances.end() ? nullptr : found->second.Get();
}

void WindowManager::ForgetPlayer() {
    std::erase_if(_instances, [this](const auto& entry) {
        const auto& [type, window] = entry;
        if (!window || window->OutlivesCity() || window->ActiveSelf() || IsInUse(*type) || IsWindowInQueue(*type))
            return false;
        window->GetObject().Destroy();
        return true;
    });
}

// ---- requests

void WindowManager::AddQueue(const ComponentType& type, WindowPriority priority, WindowParams params) {
    if (IsAvailable()) Instance()->Add(type, priority, std::move(params), false);
}

void WindowManager::AddUnique(const ComponentType& type, WindowPriority priority, WindowParams params) {
    if (!Instance() || Instance()->IsInUse(type)) return;
    for (const auto& waiting : Instance()->_queues) {
        if (waiting->Type != &type) continue;
        if (waiting->Priority >= priority) return;
        RemoveWindowFromQueue(waiting->Id);
        break;
    }
    AddQueue(type, priority, std::move(params));
}

void WindowManager::AddUniqueWithBlock(const ComponentType& type, WindowPriority priority, WindowParams params) {
    if (!Instance() || Instance()->IsInUse(type) || IsWindowInQueue(type)) return;
    Instance()->Add(type, priority, std::move(params), true);
}

void WindowManager::Add(const ComponentType& type, WindowPriority priority, WindowParams params, bool blocksInput) {
    IWindow* window = Find(type);
    if (!window) window = AssignPrefab(type);
    if (!window) return;  // the window has no template, which has been logged
    auto request = std::make_unique<WindowQueue>();
    request->Id = _lastWindowId++;
    request->Type = &type;
    request->Priority = priority;
    request->Window = window;
    request->Params = std::move(params);
    request->_blocksInput = blocksInput;
    const bool opensNow = NeedOpenWindow(*request);
    PriorityHandling(std::move(request));
    if (opensNow) BeginOpening();
}

/// Puts a request into the queue by its priority. Among equals the older one stays first. A Low one never becomes the
/// first in the queue, since the present first one may be about to open.
void WindowManager::PriorityHandling(std::unique_ptr<WindowQueue> request) {
    const WindowPriority priority = request->Priority;
    if (_queues.empty()) return _queues.push_back(std::move(request));
    if (priority > WindowPriority::OverOtherWindowsWithHide) return;

    auto place = _queues.begin();
    if (priority < WindowPriority::OverOtherWindows) {
        if (priority == WindowPriority::Low) ++place;
        place = std::find_if(place, _queues.end(), [&](const auto& other) { return other->Priority < priority; });
    }
    _queues.insert(place, std::move(request));
}

void WindowManager::RemoveWindowFromQueue(int id) {
    if (!IsAvailable()) return;
    Queue& queues = Instance()->_queues;
    const auto found =
        std::find_if(queues.begin(), queues.end(), [&](const auto& request) { return request->Id == id; });
    if (found == queues.end()) return;
    auto request = std::move(*found);
    queues.erase(found);
    Instance()->Forget(std::move(request));
}

void WindowManager::RemoveWindowFromQueue(const ComponentType& type) {
    if (!Instance()) return;
    for (const auto& request : Instance()->_queues)
        if (request->Type == &type) return RemoveWindowFromQueue(request->Id);
}

void WindowManager::CloseWindowsOfCity() {
    if (!Instance()) return;
    const auto ends = [](const auto& request) { return request->Window && !request->Window->OutlivesCity(); };
    std::vector<int> waiting;
    for (const auto& request : WaitingWindows())
        if (ends(request)) waiting.push_back(request->Id);
    for (const int id : waiting) RemoveWindowFromQueue(id);
    std::vector<Ref<IWindow>> open;
    for (const auto& request : OpenedWindows())
        if (ends(request)) open.push_back(request->Window);
    for (const Ref<IWindow>& window : open)
        if (window && window->ActiveInHierarchy()) window->CleanUp();
}

// ---- questions

bool WindowManager::IsWindowOpen(const ComponentType& type) {
    const IWindow* window = Find(type);
    return window && window->ActiveInHierarchy();
}

bool WindowManager::IsWindowInQueue(const ComponentType& type) {
    if (!Instance()) return false;
    const Queue& queues = Instance()->_queues;
    return std::any_of(queues.begin(), queues.end(), [&](const auto& request) { return request->Type == &type; });
}

/// Whether the window is open or about to open, and not closing.
bool WindowManager::IsInUse(const ComponentType& type) const {
    const IWindow* window = Find(type);
    if (!window || window->IsClosing()) return false;
    return window->ActiveInHierarchy() || std::any_of(_openedWindows.begin(), _openedWindows.end(),
                                                      [&](const auto& request) { return request->Type == &type; });
}

bool WindowManager::AreAllOverridable() const {
    return std::all_of(_openedWindows.begin(), _openedWindows.end(),
                       [](const auto& request) { return !request->Window || request->Window->IsCanBeOverriden(); });
}

bool WindowManager::NeedOpenWindow(const WindowQueue& request) const {
    return request.Priority == WindowPriority::OverOtherWindows ||
           request.Priority == WindowPriority::OverOtherWindowsWithHide || AreAllOverridable();
}

namespace {
Routine Await(std::unique_ptr<Promised<bool>> opened) {
    co_await opened->Result();
}
}  // namespace

Routine WindowManager::WaitForWindowOpen(const ComponentType& type) {
    auto promise = std::make_unique<Promised<bool>>();
    Promised<bool>* opened = promise.get();  // the subscriptions below end with the promise
    if (!IsAvailable() || IsWindowOpen(type)) {
        opened->Set(true);
        return Await(std::move(promise));
    }
    OpenWindowEvent().Subscribe(opened, [&type, opened](const WindowQueue& request) {
        if (request.Type == &type) opened->Set(true);
    });
    // Ends the wait for a window also when it closes before it has opened, because it has nothing to show.
    IWindow* window = Find(type);
    if (!window) window = Instance()->AssignPrefab(type);
    if (window)
        window->CleanedUpEvent.Subscribe(opened, [&type, opened] {
            if (!IsWindowInQueue(type) && !Instance()->IsInUse(type)) opened->Set(true);
        });
    return Await(std::move(promise));
}

Routine WindowManager::WaitForWindowClose(const ComponentType& type) {
    co_await WaitForWindowOpen(type);
    while (IsWindowOpen(type)) co_await NextFrame();
}

// ---- opening

namespace {
bool IsPassing(const IWindow& window) {
    return dynamic_cast<const PassingWindow*>(&window);
}

/// Whether a requested window is still there after its opening. Many a window closes while it opens: it failed, had
/// nothing to show, or led on to another one. Its opening is not announced, or listeners would act on it instead of the
/// window that is there.
bool IsInSight(const WindowQueue& request) {
    const auto isIt = [&](const auto& opened) { return opened.get() == &request; };
    return request.Window && request.Window->ActiveInHierarchy() && !request.Window->IsClosing() &&
           std::ranges::any_of(WindowManager::OpenedWindows(), isIt);
}

/// Keeps taps off the interface for as long as this object exists.
class InputBlock {
public:
    explicit InputBlock(bool isNeeded) {
        if (!isNeeded) return;
        _canvas = &UISystem::Canvas().Canvas();
        _canvas->TakesPointers = false;
    }
    ~InputBlock() {
        if (_canvas) _canvas->TakesPointers = true;
    }

private:
    Ref<Canvas> _canvas;
};
}  // namespace

Routine WindowManager::OpenWindowFromQueue() {
    // A request for a closing window waits for the window's end, see `OnCleanedUp`.
    if (_queues.empty() || (_queues.front()->Window && _queues.front()->Window->IsClosing())) co_return;
    auto head = std::move(_queues.front());
    _queues.erase(_queues.begin());
    if (!head->Window) co_return;

    WindowErrorsController::IsWindowAlreadyOpened(*head);
    if (head->Priority == WindowPriority::OverOtherWindowsWithHide) HideOpenedWindows();
    WindowQueue& request = *head;  // the request lives until this routine is over, see `Forget`
    const bool isPassing = IsPassing(*request.Window);
    _openedWindows.insert(isPassing ? _openedWindows.begin() : _openedWindows.end(), std::move(head));
    const int turn = ++request._turn;
    ++request._openings;
    if (!isPassing) _beforeOpenWindowEvent.Raise(request);
    {
        const InputBlock block(request._blocksInput);
        co_await WindowErrorsController::SafeOpenWindow(request);
    }
    if (turn == request._turn && !isPassing && IsInSight(request)) {
        _openWindowEvent.Raise(request);
        if (IsInSight(request)) _showWindowEvent.Raise(request);
    }
    --request._openings;
    if (!_queues.empty() && AreAllOverridable()) BeginOpening();
}

/// Hides the open windows and puts them back into the queue, from which they open again. Closing windows go on closing.
void WindowManager::HideOpenedWindows() {
    Queue closing;
    for (auto& request : std::exchange(_openedWindows, {})) {
        if (request->Window && request->Window->IsClosing()) {
            closing.push_back(std::move(request));
            continue;
        }
        ++request->_turn;
        if (request->Window) request->Window->SetActive(false);
        _queues.push_back(std::move(request));
    }
    _openedWindows = std::move(closing);
}

namespace {
Routine HoldOn(std::unique_ptr<WindowQueue> /*request*/, std::function<bool()> isNeeded) {
    co_await EndOfFrame();
    while (isNeeded()) co_await NextFrame();
}
}  // namespace

/// Deletes the request for a window, but not at once: the closed window may still look at the parameters in this frame,
/// and whoever is opening it needs the whole request.
void WindowManager::Forget(std::unique_ptr<WindowQueue> request) {
    const WindowQueue* watched = request.get();
    _routines.Start(HoldOn(std::move(request), [watched] { return watched->_openings > 0; }));
}

// ---- closing

void WindowManager::OnCleanedUp(const IWindow& window) {
    // Ends all requests for which the closed window was opened. Further ones go on waiting.
    const auto isFor = [&](const auto& request) { return request->Window == &window; };
    const auto closed = std::stable_partition(_openedWindows.begin(), _openedWindows.end(), std::not_fn(isFor));
    const bool wasOpened = closed != _openedWindows.end();
    Queue requests(std::make_move_iterator(closed), std::make_move_iterator(_openedWindows.end()));
    _openedWindows.erase(closed, _openedWindows.end());
    for (auto& request : requests) Forget(std::move(request));
    if (wasOpened && !IsPassing(window))
        _closeWindowEvent.Raise(_openedWindows.empty() ? nullptr : _openedWindows.back().get());

    const bool wasAwaited = !_queues.empty() && isFor(_queues.front()) && NeedOpenWindow(*_queues.front());
    const bool hasMadeRoom = wasOpened && !_queues.empty() && !window.IsCanBeOverriden() && AreAllOverridable();
    if (wasAwaited || hasMadeRoom) return BeginOpening();
    if (!wasOpened || IsPassing(window)) return;

    UISystem::StateService().ResetDefault();
    if (_openedWindows.empty() || _openedWindows.back()->_openings > 0) return;  // a window that opens shows itself
    const WindowQueue& topmost = *_openedWindows.back();
    topmost.Window->Show();
    _showWindowEvent.Raise(topmost);
}

// ---- what the manager itself listens to

void WindowManager::OnOpenWindowEvent(const WindowQueue& request) const {
    CameraControlBase& camera = InteractionSystem::CameraControl();
    camera.SetIsScaleBlock(request.Window->IsNeedBlockCameraScale());
    if (request.Window->IsNeedBlockCameraMovement()) camera.SetMovementType(CameraMovementType::Block);
}

void WindowManager::OnCloseWindowEvent(const WindowQueue* topmost) const {
    if (!topmost) return;
    if (auto* tip = UISystem::CurrencyConfirmationTip())
        tip->CleanUp();
    else
        Log::Error("CurrencyConfirmationTip == null");
}
