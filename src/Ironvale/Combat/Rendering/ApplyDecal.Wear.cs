using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Rendering;

/// <summary>Shows by decals how worn a vehicle is, for models whose material can't show it.</summary>
public sealed partial class ApplyDecal
{
    private DecalItem? m_DecalDurability;
    private float m_LastApplayDurability = 100;

    /// <summary>Adapts the decals to the present durability. A fixed name that nothing uses.</summary>
    public void UpdateDurabilityUsingDecalTechinic()
    {
        if (Numbers.AreClose(m_Durability, m_LastApplayDurability))
            return;
        if (m_DecalDurability is null)
        {
            m_DecalDurability = new DecalItem { itemName = GameConsts.k_DecalDurability, decalType = DecalType.Durability };
            AlocInstances([m_DecalDurability]);
            return;
        }
        var opacity = Math.Clamp((1 - m_Durability / 100) * 1.4f, 0, 1);
        foreach (var decal in m_DecalDurability.instanceDecal)
        {
            // The decal gets its mesh late in the frame, so the next call sets its opacity.
            if (decal.Mesh is not { Positions.Length: > 0 } mesh)
                return;
            mesh.SetVertexColor(Color.White.WithAlpha(opacity));
        }
        m_LastApplayDurability = m_Durability;
    }

    private void Wear(DecalItem item, List<Decal> made)
    {
        foreach (var box in Object.GetAllInTree<BoxCollider>())
        {
            if (!box.IsTrigger)
                Project(item, box.Object, box.Bounds.Centre, box.Object.Rotation, box.Size, made);
        }
    }
}
