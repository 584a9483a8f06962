using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>A piece of the campaign's island, which stands for one level.</summary>
/// <param name="Level">The id of the level in "singleplayer.json".</param>
/// <param name="Land">The colours of the map on which the level takes place.</param>
/// <param name="Place">
/// The middle of the piece, in metres from that of the island. It must lie inside the coast. The outlines follow from these
/// places. For a new piece, move the neighbours to make room, and look at "panel-campaign" in the Gallery.
/// </param>
/// <param name="Things">The landmarks, with their places relative to the middle of the piece.</param>
internal sealed record IslandPiece(
    string Level, IslandLand Land, Vector2 Place, (Mesh What, Vector2 At, float Turn, float Scale)[] Things)
{
    /// <summary>
    /// The place of the level's stars, relative to the middle of the piece. There they should cover no landmark and no bridge.
    /// </summary>
    public Vector2 Stars { get; init; } = new(0, -1.7f);
}
