namespace Ironvale.Combat.Rendering;

/// <summary>Shows on a vehicle's model what its player has chosen: stickers, camouflage; and how worn it is.</summary>
public sealed partial class ApplyDecal : Component
{
    /// <param name="pDecalID">Names with semicolons between.</param>
    public void applyDecal(string? pDecalID) => throw new NotImplementedException();

    /// <param name="pDurability">From 0 to 100, which is as new.</param>
    public void durability(float pDurability) => throw new NotImplementedException();

    /// <param name="pSkinComoID">An empty name gives the model its own paint.</param>
    public void applySkinComo(string? pSkinComoID) => throw new NotImplementedException();
}
