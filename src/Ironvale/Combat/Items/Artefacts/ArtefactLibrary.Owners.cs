using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Combat.Items;

/// <summary>Keeps track of the owners of equipment, and removes equipment.</summary>
public sealed partial class ArtefactLibrary
{
    private static readonly Dictionary<uint, List<ArtefactOnwer>> s_ListArtefactByOnwer = [];

    static ArtefactLibrary() => GameLoop.Resetting += ClearListArtefactByOnwer;

    /// <summary>
    /// Returns the list of equipment that was created for an owner's equipped items. If there is no list yet, the method creates
    /// one or, without pAutoCreate, returns null.
    /// </summary>
    public static List<ArtefactOnwer>? GetAutoCreateInstancesSlot(uint pOnwerNetId, bool pAutoCreate)
    {
        if (!s_ListArtefactByOnwer.TryGetValue(pOnwerNetId, out var list) && pAutoCreate)
        {
            list = [];
            s_ListArtefactByOnwer.Add(pOnwerNetId, list);
        }
        return list;
    }

    /// <summary>Forgets all owners before a new match.</summary>
    public static void ClearListArtefactByOnwer() => s_ListArtefactByOnwer.Clear();

    /// <summary>Removes a piece of equipment. A client asks the server to remove networked equipment.</summary>
    public static void RemoveRemoteGameObjcet(SceneObject pGameObject)
    {
        if (pGameObject.Get<NetObject>() is not { } identity)
            Util.RemoveInstance(pGameObject);
        else if (NetServer.IsActive)
            Remove(pGameObject);
        else
            RemoveRemoteGameObjcet(identity);
    }

    /// <summary>On a client: asks the server to remove an object.</summary>
    public static void RemoveRemoteGameObjcet(NetObject? pIdentity)
    {
        if (NetClient.ReadyConnection is not { } connection)
            return;
        var message = NetWriter.Message(KVOMsgType.MsgRemoveGameObject);
        message.WritePacked(pIdentity?.NetId ?? NetObject.None);
        connection.Send(message);
    }

    /// <summary>
    /// On the server: if an owner has too many pieces of one kind of equipment, destroys the surplus, first the pieces with the
    /// least time or health left.
    /// </summary>
    public static void CheckCountInstance(SceneObject? pOwner)
    {
        if (!pOwner.IsAlive())
            return;
        // The list also contains objects in the pool.
        var owned = GameManager.s_EntityGame.Where(entity =>
            entity.IsAlive() && entity.ActiveInTree && entity.Get<IOwner>()?.owner == pOwner);
        foreach (var kind in owned.Select(Describe).OfType<Owned>().GroupBy(static one => one.Kind).ToArray())
        {
            var most = DefinitionOf(kind.Key).maxPerItem;
            if (most <= 0)
                continue;
            foreach (var surplus in kind.OrderBy(static one => one.Order).Take(kind.Count() - most))
                surplus.End();
        }
    }

    [HandlesMessage(KVOMsgType.MsgRemoveGameObject, NetSender.Member, 5)]
    private static void HandleRemoteRemoveOwnerItenArtefact(NetMessage message)
    {
        if (NetServer.Find(message.Reader.ReadPacked())?.Object is { } artefact
            && artefact.Get<IOwner>()?.owner?.Get<NetObject>() is { } owner && message.Connection.Owns(owner.NetId))
            Remove(artefact);
    }

    private static void Remove(SceneObject artefact)
    {
        if (artefact.Get<HealthCustom>() is { } health)
            health.StartSelfDestory(0);
        else
            Util.RemoveNetworkInstance(artefact);
    }

    private static Owned? Describe(SceneObject entity)
    {
        if (entity.Get<artefactUnit>() is not { } unit)
        {
            Log.Error($"gameObject {entity.Name} not have artefactUnit");
            return null;
        }
        if (entity.Get<HealthCustom>() is { } health)
            return health.IsDeath()
                ? null
                : new Owned(unit.artefactType, entity.Get<IOrderReplace>()?.orderRemove ?? 0, health, null);
        return entity.Get<Explosion>() is { exploded: false } explosion ? new Owned(unit.artefactType, 0, null, explosion) : null;
    }

    private sealed record Owned(ArtefactType Kind, float Order, HealthCustom? Health, Explosion? Explosion)
    {
        public void End()
        {
            Health?.StartSelfDestory(0);
            Explosion?.ApplyHit(null, MaterialEfect.defaultMat);
        }
    }
}
