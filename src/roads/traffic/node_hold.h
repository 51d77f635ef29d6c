#pragma once
#include "roads/graph/graph_node.h"

/// Keeps cars out of a node for as long as this object lives. As a local of a routine, it lets go of the node however
/// the routine ends.
class NodeHold {
public:
    /// Who holds the node: a car has it to itself, walkers share it.
    enum class By { Car, Walker };

    /// Takes hold of a node, which may be null.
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
