using Ironvale.Combat.Vehicles;

namespace Ironvale.Match;

/// <summary>Places vehicles that all players see with another model than the usual one.</summary>
public sealed class NetworkSpawnVehicleOther : NetworkSpawnPrefabInChield
{
    public Template? m_PrefabRender { get; set; }

    /// <summary>The name of the model's template; if empty, <see cref="m_PrefabRender"/> is used.</summary>
    public string m_PrefabRenderResources { get; set; } = "";

    protected override void InternalOnSpawn(SceneObject what)
    {
        base.InternalOnSpawn(what);
        what.Require<LandVehicle>().prefabRenderResources =
            m_PrefabRenderResources.Length > 0 ? m_PrefabRenderResources : m_PrefabRender?.Name ?? "";
    }
}
