using Ironvale.Engine.UI;

namespace Ironvale.Combat.Rendering;

/// <summary>Shows on the image of its object the part of a combined texture that was once a model's own.</summary>
public sealed class ApplyMBUVImage : Component
{
    private bool isCreated;

    public AtlasBake? bake { get; set => Apply(field = value, srcObjName); }

    /// <summary>The name of the model's object.</summary>
    public string srcObjName { get; set => Apply(bake, field = value); } = "";

    protected override void OnCreated()
    {
        isCreated = true;
        Apply(bake, srcObjName);
    }

    private void Apply(AtlasBake? from, string owner)
    {
        if (!isCreated || from is null || Object.Get<Image>() is not { } image)
            return;
        if (from.Parts.FirstOrDefault(part => part.Owner == owner) is { } found)
            image.Sprite = image.Sprite is { } shown ? shown with { Region = found.Region } : null;
        else
            Log.Warning($"{nameof(ApplyMBMaterial)}: Not found srcObjName {owner} in {from.Name}");
    }
}
