using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;

namespace Ironvale.Net;

/// <summary>Lets clients take networked objects from the scene's pool. Every match scene places one and lists their templates.</summary>
public sealed class RegisterPoolNetwork : Singleton<RegisterPoolNetwork>
{
    public List<Template> m_Prefab { get; set; } = [];

    /// <summary>For templates that the scene doesn't list. Those of things that are not networked are skipped.</summary>
    public static void RegisterPrefab(Template template)
    {
        if (template.Original.Get<NetObject>() is null)
            return;
        NetClient.HandleSpawns(
            template.AssetId,
            (at, _) => Pool.Find(Util.k_Pool)?.Take(template, at),
            what => Util.RemoveInstance(what, pDestroy: false));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (IsRegistered)
            m_Prefab.ForEach(RegisterPrefab);
    }
}
