using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>Paints parts of a model in the owner's colour, so that players recognise the owner from afar.</summary>
public sealed class OwnerPaint : Component
{
    public List<MeshRenderer> m_Parts { get; set; } = [];

    /// <summary>The colour without an owner.</summary>
    public Color m_Usual { get; set; }

    /// <param name="pOwners">The owner's colour; null without an owner.</param>
    public void Show(Color? pOwners)
    {
        foreach (var part in m_Parts)
            part.Paint = pOwners ?? m_Usual;
    }
}
