using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>
/// Makes its object's blob shadow, a dark spot on the ground, use a combined texture instead of its own.
/// A fixed name that nothing uses.
/// </summary>
public sealed class ApplyMBMaterial : Component
{
    public AtlasBake? bake { get; set; }

    protected override void OnCreated()
    {
        if (bake is null || Object.Get<BlobShadow>() is not { } shadow)
            return;
        if (bake.Parts.FirstOrDefault(part => part.Source == shadow.Material) is not { } found)
        {
            Log.Warning($"{nameof(ApplyMBMaterial)}: Not found Material {shadow.Material} in {bake.Name}");
            return;
        }
        shadow.Material = bake.Combined[0];
        shadow.Region = found.Region;
    }
}
