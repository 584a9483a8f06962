using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Rendering;

/// <summary>
/// Makes decals show the pictures with given names after their texture was combined anew, which can change the pictures'
/// numbers. A fixed name that nothing uses.
/// </summary>
public sealed class CopyMBAttlasToStampwell : Component
{
    public AttlasNameToIndex? m_TopParachut { get; set; }

    public AttlasNameToIndex? m_decal_cracks { get; set; }

    public AttlasNameToIndex? m_decal_grunge { get; set; }

    public AttlasNameToIndex? m_decal_grunge2 { get; set; }

    protected override void OnCreated()
    {
        foreach (var link in new[] { m_TopParachut, m_decal_cracks, m_decal_grunge, m_decal_grunge2 })
            link?.Sync();
    }

    public sealed record AttlasNameToIndex(string m_DecalName, Decal m_Decal)
    {
        public void Sync()
        {
            if (!m_Decal.Select(m_DecalName))
                Log.Error($"Not Found decal {m_DecalName}");
        }
    }
}
