/*
 * Keeps a board of tile types in one vector, row by row, and turns positions into indexes to read
 * or write single tiles.
 */
#pragma once
#include <algorithm>
#include <vector>

#include "engine/core/geometry.h"

enum class TileType { EMPTY, ROAD, BLOCK };

/// A plain board of tiles, apart from the city's grid: for trying out a `PathSearch`.
class GridController {
public:
    GridController(int sizeX, int sizeY) : GridSizeX(sizeX), GridSizeY(sizeY), _tiles(std::size_t(sizeX * sizeY)) {}

    const int GridSizeX, GridSizeY;

    // On a board 10 wide, tile (3, 2) has index 3 + 2 * 10 = 23, which leads back to 23 % 10 = 3
    // and 23 / 10 = 2.
    int TilePosToIndex(Int2 tile) const { return tile.x + tile.y * GridSizeX; }
    Int2 IndexToTilePos(int index) const { return {index % GridSizeX, index / GridSizeX}; }

    TileType GetTileType(Int2 tile) const { return _tiles.at(std::size_t(TilePosToIndex(tile))); }
    void SetTileType(Int2 tile, TileType type) { _tiles.at(std::size_t(TilePosToIndex(tile))) = type; }
    bool IsTileBlocked(Int2 tile) const { return GetTileType(tile) == TileType::BLOCK; }
    void SetTileBlocked(Int2 tile, bool blocked) { SetTileType(tile, blocked ? TileType::BLOCK : TileType::EMPTY); }
    bool IsValidTilePosition(Int2 tile) const {
        // The bounds come first: at width 10, (10, 0) would read index 10, which is tile (0, 1),
        // and an index beyond the vector throws.
        return tile.x >= 0 && tile.y >= 0 && tile.x < GridSizeX && tile.y < GridSizeY && !IsTileBlocked(tile);
    }
    void Clear() { std::ranges::fill(_tiles, TileType::EMPTY); }

private:
    std::vector<TileType> _tiles;
};
