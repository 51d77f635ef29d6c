#pragma once
#include <string>
#include <vector>

#include "engine/motion/animator.h"
#include "engine/motion/sequence.h"
#include "engine/scene/object.h"

class CarEntity;
class GraphNode;
class RoadCarsLine;
class UnitBase;

/// All that a cut scene has put into the world or changed there, so that `Clear` undoes it however the scene ends.
/// Throws when a building or a clip that the scene needs is missing.
class CutSceneStage {
public:
    /// As a figure's `order`, draws the figure over all buildings and traffic, and under the effects. Any other order
    /// counts from the building's own.
    static constexpr int OverUnit = -1;

    static UnitBase& Building(int sid);
    static float ClipLength(const std::string& clip);
    /// Flies the camera to the cut scene. With `onlyCloser` a camera that is near enough keeps its zoom.
    static void Aim(Vec2 target, bool onlyCloser);

    /// Adds a figure that plays `clip`, at a place of the building or of the map.
    Animator& AddFigure(const std::string& clip, UnitBase& building, Vec2 position, int order);
    Animator& AddFigure(const std::string& clip, Vec2 position);
    void RemoveFigures();
    std::size_t FigureCount() const;
    /// Hides the building's own animation, which the figures replace, and with `withBubble` the bubble over it.
    void Replace(UnitBase& building, bool withBubble = false);

    void Block(GraphNode& node);
    /// Opens a road node for the traffic, unless the cut scene has blocked it a second time.
    void Open(GraphNode& node);
    void OpenAll();
    std::size_t BlockCount() const { return _blocked.size(); }
    void Park(CarEntity& car);

    /// Keeps a timed script, so that `Clear` can stop it.
    Sequence Keep(Sequence script);
    void Clear();

private:
    Animator& Dress(Object& figure, const std::string& clip, int layer, int order);

    std::vector<Ref<Object>> _figures;
    std::vector<Sequence> _scripts;
    std::vector<Ref<GraphNode>> _blocked;
    std::vector<Ref<CarEntity>> _parked;
    Ref<UnitBase> _replaced;
    bool _isBubbleReplaced = false;
};
