using Ironvale.Engine.UI;

namespace Ironvale.Combat.Rendering;

/// <summary>
/// Shows on its object's image the part of a combined texture that belongs to a model. A fixed name that nothing uses.
/// </summary>
public sealed class ApplyMBUVImage : Component
{
    private bool m_isCreated;

    public AtlasBake? bake
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    /// <summary>The name of the model's object.</summary>
    public string srcObjName
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    } = "";

    protected override void OnCreated()
    {
        m_isCreated = true;
        Apply();
    }

    private void Apply()
    {
        if (!m_isCreated || bake is null || Object.Get<Image>() is not { } image)
            return;
        if (bake.Parts.FirstOrDefault(part => part.Owner == srcObjName) is { } found)
            image.Sprite = image.Sprite is { } shown ? shown with { Region = found.Region } : null;
        else
            Log.Warning($"{nameof(ApplyMBMaterial)}: Not found srcObjName {srcObjName} in {bake.Name}");
    }
}
