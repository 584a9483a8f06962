using Ironvale.Combat.Vehicles;

namespace Ironvale.Match;

/// <summary>Places vehicles that look, on every peer, as the scene wants.</summary>
public sealed class NetworkSpawnVehicleOther : NetworkSpawnPrefabInChield
{
    public Template? m_PrefabRender { get; set; }

    /// <summary>Names the template to show, instead of <see cref="m_PrefabRender"/>.</summary>
    public string m_PrefabRenderResources { get; set; } = "";

    protected override void InternalOnSpawn(SceneObject what)
    {
        base.InternalOnSpawn(what);
        what.Require<LandVehicle>().prefabRenderResources =
            m_PrefabRenderResources.Length > 0 ? m_PrefabRenderResources : m_PrefabRender?.Name ?? "";
    }
}
