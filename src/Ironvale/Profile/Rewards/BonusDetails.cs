using Ironvale.Engine.Graphics;

namespace Ironvale.Profile;

/// <summary>A reward that is neither a vehicle nor an item, such as coins or a box.</summary>
public sealed class BonusDetails
{
    public string Id { get; init; } = "";

    public string Description { get; init; } = "";

    public Texture? imgResource { get; init; }
}
