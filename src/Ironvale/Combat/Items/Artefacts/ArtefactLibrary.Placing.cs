using Ironvale.Combat.Damage;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Items;

/// <summary>
/// Creates equipment on the server when an owner's client requests it. The request is a message of its own, or is passed on by
/// <see cref="SecondaryWeapon"/> when the player places equipment.
/// </summary>
public sealed partial class ArtefactLibrary
{
    /// <summary>The most bytes of a request. Clients request one piece at a time.</summary>
    internal const int k_LongestRequest = 100;

    /// <summary>Returns the message that requests one piece of equipment. It is complete, but not sent.</summary>
    /// <param name="myItem">The definition with the owner's upgrades.</param>
    /// <param name="pPlayerIdentity">A networked component of the owner's vehicle.</param>
    /// <param name="pPosition">The place of the equipment.</param>
    /// <param name="pRotation">The rotation of the equipment.</param>
    public static NetWriter PrepareInstanceOwnerItenArtefact(
        ArtefactDefinition myItem, KvoNetworkBehaviour pPlayerIdentity, Vector3 pPosition, Quaternion pRotation)
    {
        var plain = DefinitionOf(myItem.artefactType);
        var message = NetWriter.Message(KVOMsgType.MsgArtefactOnwer);
        new ArtefactRequest(
            pPlayerIdentity.NetId,
            myItem.artefactType,
            (byte)myItem.addCount,
            new ArtefactAddOns(
                Armor: GetValueToSend(myItem.armor, plain.armor),
                Explosion: 0,
                LaunchForce: GetValueToSend(myItem.maxLaunchForce, plain.maxLaunchForce),
                FiresPerSecond: GetValueToSend(myItem.firesPerSecond, plain.firesPerSecond),
                Speed: GetValueToSend(myItem.speed, plain.speed),
                RangeView: GetValueToSend(myItem.rangeView, plain.rangeView)),
            [(pPosition, pRotation)],
            BySlot: false).Write(message);
        message.EndMessage();
        return message;
    }

    /// <summary>Returns by which share a value exceeds its base value; 0 if the base value is 0.</summary>
    public static float GetValueToSend(float myItem, float itemRef) => Numbers.AreClose(itemRef, 0) ? 0 : myItem / itemRef - 1;

    /// <summary>On the server: creates the equipment that a message requests. Returns whether any was created.</summary>
    /// <param name="reader">The reader of the message, at the first byte after the header.</param>
    /// <param name="pOneCount">Whether to create one piece only, even if the message requests more.</param>
    /// <param name="sender">
    /// The client that sent the message; null for the server itself. Clients can only request equipment for their own vehicles.
    /// </param>
    public static bool RemoteInstantiateOwnerItenArtefact(NetReader reader, bool pOneCount, NetConnection? sender)
    {
        var request = ArtefactRequest.Read(reader);
        if (NetServer.Find(request.OwnerNetId)?.Object is not { } owner
            || (sender is not null && !sender.Owns(request.OwnerNetId)))
            return false;
        var definition = DefinitionOf(request.Kind);
        if (definition.GameObjectPrefab?.Original.Get<NetObject>() is null || Pool.Find(Util.k_Pool) is not { } pool)
            return false;
        var count = Math.Min(pOneCount ? 1 : request.ExtraCount + 1, request.Poses.Count);
        if (sender is { IsLocal: false })
        {
            request = request.Limit(BestUpgrades.Of(request.Kind));
            if (count == 0 || owner.Get<SecondaryWeapon>() is not { } carrier
                || !carrier.MayPlace(request.Kind, [.. request.Poses.Take(count).Select(static pose => pose.At)]))
                return false;
        }
        foreach (var (at, turned) in request.Poses.Take(count))
        {
            var instance = pool.Take(definition.GameObjectPrefab, at, turned);
            SetUp(instance, definition, request, owner);
            NetServer.Spawn(instance);
            if (instance.Get<artefactUnit>() is null)
                GetAutoCreateInstancesSlot(
                    request.OwnerNetId, pAutoCreate: true)!.Add(new ArtefactOnwer(definition.artefactType, instance));
        }
        return count > 0;
    }

    [HandlesMessage(KVOMsgType.MsgArtefactOnwer, NetSender.Owner, k_LongestRequest)]
    private static void HandleRemoteInstantiateOwnerItenArtefact(NetMessage message) =>
        RemoteInstantiateOwnerItenArtefact(message.Reader, pOneCount: false, message.Connection);

    private static void SetUp(SceneObject instance, ArtefactDefinition definition, ArtefactRequest request, SceneObject owner)
    {
        if (instance.Get<artefactUnit>() is { } unit)
        {
            unit.autoBySlot = request.BySlot;
            unit.artefactType = request.Kind;
        }
        else if (instance.Get<RenderBase>() is { prefabRender: null } look)
            look.prefabRender = definition.displayPrefab;
        var addOns = request.AddOns;
        instance.Get<ISpeed>()?.addOnSpeed = addOns.Speed;
        instance.Get<IOwner>()?.SetLeader(owner);
        if (instance.Get<Shooting>() is { } gun)
        {
            gun.addOnExplosion = addOns.Explosion;
            gun.addMaxLaunchForce = addOns.LaunchForce;
            gun.addFiresPerSecond = addOns.FiresPerSecond;
        }
        instance.Get<IHealth>()?.addOnArmor = addOns.Armor;
        foreach (var sight in instance.GetAll<IRangeView>())
            sight.addOnRangeView = addOns.RangeView;
    }
}
