using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Items;

/// <summary>
/// Finds the equipment that a vehicle can place, such as mines and turrets, and creates the equipment that appears by itself,
/// such as a radar. Both belong to items that the player has chosen in the garage.
/// </summary>
public sealed partial class ArtefactLibrary
{
    /// <summary>
    /// Returns the equipment that the vehicle can place, with the upgrades of its owner's items, in the order of the slots.
    /// </summary>
    public ArtefactDefinition[] GetArtefactInSlot(IEnumerable<IItemUpgrade?> pSlots) =>
        [.. pSlots.OfType<ItemUpgradeArtefact>()
            .Where(static item => item is { autoCreateFrefab: false, artefactType: not ArtefactType.none })
            .Select(item => item.ApplyAddOn(GetDataForId(item.artefactType)))];

    /// <summary>
    /// On the owner's device: creates the equipment of an item. Networked equipment is requested from the server.
    /// </summary>
    /// <param name="pMyItem">The item.</param>
    /// <param name="pOwnerNetIdentity">A networked component of the owner's vehicle.</param>
    /// <param name="pPosition">The place of each piece.</param>
    /// <param name="pRotation">The rotation of each piece.</param>
    /// <param name="pBySlot">Whether the equipment is removed when the vehicle no longer has the item.</param>
    public static void InstantiateOwnerItenArtefact(
        ItemUpgradeArtefact pMyItem, KvoNetworkBehaviour pOwnerNetIdentity, Vector3[] pPosition, Quaternion[] pRotation,
        bool pBySlot)
    {
        if (DefinitionOf(pMyItem.artefactType).GameObjectPrefab is not { } template)
            return;
        if (template.Original.Get<NetObject>() is null)
        {
            MakeHere(template, pMyItem.artefactType, pOwnerNetIdentity);
            return;
        }
        if (NetClient.ReadyConnection is not { } connection)
            return;
        var upgrades = pMyItem as NonConsumableItem;
        var addOns = upgrades is null ? default : new ArtefactAddOns(
            upgrades.addOnArmor, upgrades.addOnExplosionForce, upgrades.addOnFireLaucher,
            upgrades.addOnFiresPerSecond, upgrades.addOnSpeed, upgrades.addOnRangeView);
        var message = NetWriter.Message(KVOMsgType.MsgArtefactOnwer);
        new ArtefactRequest(
            pOwnerNetIdentity.NetId, pMyItem.artefactType, (byte)(upgrades?.addCount ?? 0), addOns,
            [.. pPosition.Zip(pRotation)], pBySlot).Write(message);
        connection.Send(message);
    }

    private static void MakeHere(Template template, ArtefactType kind, KvoNetworkBehaviour owner)
    {
        var artefact = template.Make();
        if (artefact.Get<artefactUnit>() is null)
            GetAutoCreateInstancesSlot(owner.NetId, pAutoCreate: true)!.Add(new ArtefactOnwer(kind, artefact));
        artefact.Get<IOwner>()?.SetLeader(owner.Object);
    }
}
