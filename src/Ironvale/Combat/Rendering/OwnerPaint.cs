using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>Paints a model in its owner's colour, so that all see from afar whose it is.</summary>
public sealed class OwnerPaint : Component
{
    public List<MeshRenderer> m_Parts { get; set; } = [];

    /// <summary>While it is nobody's.</summary>
    public Color m_Usual { get; set; }

    /// <param name="pOwners">Null for nobody's.</param>
    public void Show(Color? pOwners)
    {
        foreach (var part in m_Parts)
            part.Paint = pOwners ?? m_Usual;
    }
}
