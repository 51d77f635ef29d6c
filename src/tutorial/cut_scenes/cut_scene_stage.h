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

/// All that one cut scene has put into the world or changed there, so that `Clear` undoes it however the scene ends.
/// What cannot be staged, for lack of a building or a clip, throws.
class CutSceneStage {
public:
    /// In place of an order above the building's own: over all buildings and traffic, and under the effects.
    static constexpr int OverUnit = -1;

    static UnitBase& Building(int sid);
    static float ClipLength(const std::string& clip);
    /// With `onlyCloser` a camera that is near enough keeps its zoom.
    static void Aim(Vec2 target, bool onlyCloser);

    /// A figure that plays `clip`, at a place of the building or of the map.
    Animator& AddFigure(const std::string& clip, UnitBase& building, Vec2 position, int order);
    Animator& AddFigure(const std::string& clip, Vec2 position);
    void RemoveFigures();
    std::size_t FigureCount() const;
    /// The figures stand in for what moves round the building, and with `withBubble` for what floats over it.
    void Replace(UnitBase& building, bool withBubble = false);

    void Block(GraphNode& node);
    /// It stays closed while the scene has blocked it a second time.
    void Open(GraphNode& node);
    void OpenAll();
    std::size_t BlockCount() const { return _blocked.size(); }
    void Park(CarEntity& car);

    /// The script ends with `Clear`.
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
