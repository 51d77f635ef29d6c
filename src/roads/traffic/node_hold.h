#pragma once
#include "roads/graph/graph_node.h"

/// Keeps cars out of a node of the road graph while this object lives. As a routine's local variable, it opens the node
/// again however the routine ends.
class NodeHold {
public:
    /// Who keeps the node of the road graph closed to other cars: a car has it to itself, walkers share it.
    enum class By { Car, Walker };

    /// `node` may be null, which closes nothing.
    explicit NodeHold(GraphNode* node, By by = By::Car) : _node(node), _by(by) {
        if (node) by == By::Car ? node->BlockNode() : node->LinkNewCitizen();
    }
    NodeHold(const NodeHold&) = delete;
    NodeHold& operator=(const NodeHold&) = delete;
    ~NodeHold() {
        if (_node) _by == By::Car ? _node->OpenNode() : _node->DeselectCitizen();
    }

private:
    Ref<GraphNode> _node;
    By _by;
};
