using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;

namespace Ironvale.Net;

/// <summary>
/// Lets clients take networked objects from the scene's pool instead of creating them. Every match scene has this component,
/// which lists their templates.
/// </summary>
public sealed class RegisterPoolNetwork : Singleton<RegisterPoolNetwork>
{
    private static readonly Dictionary<Guid, Template> s_PrefabByAssetId = [];

    public List<Template> m_Prefab { get; set; } = [];

    /// <summary>
    /// Registers a template, so that clients take its objects from the pool. Ignores templates of objects without a
    /// <see cref="NetObject"/>.
    /// </summary>
    public static void RegisterPrefab(Template template)
    {
        if (template.Original.Get<NetObject>() is null)
            return;
        s_PrefabByAssetId[template.AssetId] = template;
        NetClient.HandleSpawns(template.AssetId, SpawnObject, UnSpawnObject);
    }

    /// <summary>Takes an object from the pool; null in a scene without a pool.</summary>
    public static SceneObject? SpawnObject(Vector3 at, Guid assetId) =>
        Pool.Find(Util.k_Pool)?.Take(s_PrefabByAssetId[assetId], at);

    public static void UnSpawnObject(SceneObject what) => Util.RemoveInstance(what, pDestroy: false);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (IsRegistered)
            m_Prefab.ForEach(RegisterPrefab);
    }
}
