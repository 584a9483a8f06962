/*
 * Places a piece of equipment behind the vehicle, from the player's request to the object that the
 * server creates. On the client, Laucher lowers the stock and sends one of two commands; for bots,
 * its overload runs the same commands directly on the server. Kinds with a prefab of their own
 * travel as a serialised message that ArtefactLibrary instantiates. The others become an explosive
 * taken from the pool, whose sound is then sent back to the clients.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Weapons;

/// <summary>Places equipment behind the vehicle.</summary>
public sealed partial class SecondaryWeapon
{
    /// <summary>The size of a message's length and id in bytes, which come before its content.</summary>
    private const int k_HeaderSize = 4;

    /// <summary>
    /// The constructor binds these delegates to the methods with the same names without "Call".
    /// Calling the delegate sends a message, while calling the method itself runs it here.
    /// </summary>
    private readonly Action<byte[]> CallCmdLaucherArtefact;
    private readonly Action<ArtefactType, ushort, ushort, Vector3, Quaternion> CallCmdLaucherWeapon;
    private readonly Action<Weapon> CallRpcPlaySound;

    public AudioSource? m_ShootingAudio { get; set; }

    /// <summary>
    /// Places one piece of the selected kind behind the vehicle. Returns false, and uses none up, when none is left or there is
    /// no room.
    /// </summary>
    public bool Laucher()
    {
        if (m_ActiveSecondaryWeaponIDSlot?.Value is not { } selected || m_landVehicle is null)
            return false;
        var kind = selected.artefactType;
        var weapon = ArtefactLibrary.DefinitionOf(kind).weapon;
        var left = GetItensCount(weapon, kind);
        // GetItensCount returns 0 where no client runs, so this overload places nothing on a
        // dedicated server.
        if (left <= 0 || !LandVehicle.ReturnLaunchPosition(m_landVehicle, out var at, out var turned, TemplateOf(selected)))
            return false;
        // Lowers only the client's own stock, for example from 3 to 2. The server keeps a separate
        // count in MayPlace.
        SetItensCount(weapon, kind, left - 1);
        if (selected.GameObjectPrefab is not null)
            CallCmdLaucherArtefact(ArtefactLibrary.PrepareInstanceOwnerItenArtefact(selected, this, at, turned).ToArray());
        else
            CallCmdLaucherWeapon(
                kind, NetworkUtil.Compress(selected.addOnRangeInpact), NetworkUtil.Compress(selected.addOnExplosionForce), at,
                turned);
        return true;
    }

    /// <summary>
    /// On the server, for bots: places one piece of the given kind behind the vehicle. The stock of bots isn't counted.
    /// </summary>
    public bool Laucher(ArtefactType pKind)
    {
        var definition = ArtefactLibrary.DefinitionOf(pKind);
        if (!Only.OnServer() || definition.artefactType == ArtefactType.none || m_landVehicle is null
            || !LandVehicle.ReturnLaunchPosition(m_landVehicle, out var at, out var turned, TemplateOf(definition)))
            return false;
        if (definition.GameObjectPrefab is not null)
            CmdLaucherArtefact(ArtefactLibrary.PrepareInstanceOwnerItenArtefact(definition, this, at, turned).ToArray());
        else
            CmdLaucherWeapon(pKind, 0, 0, at, turned);
        return true;
    }

    /// <summary>
    /// Prefers the kind's own prefab to the projectile of its weapon, the same choice by which both
    /// overloads pick their command. The room is thus checked for the object that will be placed.
    /// </summary>
    private static Template? TemplateOf(ArtefactDefinition artefact) =>
        artefact.GameObjectPrefab ?? InventoryManager.Instance?.GetItem(artefact.weapon).m_PrefabBullet;

    private void CmdLaucherArtefact(byte[] pMessage)
    {
        // For a bot the server itself is the sender, which needs no permission.
        var sender = Net.Owner is null ? null : Caller;
        // Skips the header, so a message of 10 bytes leaves 6 to read. One of 4 bytes or fewer has
        // no content and is ignored.
        if (pMessage.Length > k_HeaderSize)
            ArtefactLibrary.RemoteInstantiateOwnerItenArtefact(new NetReader(pMessage[k_HeaderSize..]), pOneCount: true, sender);
    }

    private void CmdLaucherWeapon(
        ArtefactType pKind, ushort pAddOnRange, ushort pAddOnExplosion, Vector3 pPosition, Quaternion pRotation)
    {
        var definition = InventoryManager.Instance?.GetItem(ArtefactLibrary.DefinitionOf(pKind).weapon);
        var range = NetworkUtil.DecompressFloat(pAddOnRange);
        var force = NetworkUtil.DecompressFloat(pAddOnExplosion);
        // The sum is finite only if both values are, so one test covers NaN and infinity in
        // either. MayPlace has to come last because it counts the piece, which would otherwise be
        // used up even when the template or the pool is missing.
        if (definition?.m_PrefabBullet is not { } template || !float.IsFinite(range + force)
            || Pool.Find(Util.k_Pool) is not { } pool || !MayPlace(pKind, pPosition))
            return;
        if (FairPlay.IsOfStranger(this))
        {
            var best = BestUpgrades.Of(pKind);
            range = FairPlay.Limit(range, best.addOnRangeInpact);
            force = FairPlay.Limit(force, best.addOnExplosionForce);
        }
        var owner = Object.Root;
        var placed = pool.Take(template, pPosition, pRotation);
        var explosion = placed.Require<Explosion>();
        // A pooled object can carry values from its previous use, so all of these are set anew,
        // before it is activated and spawned.
        explosion.weaponType = definition.m_WeaponType;
        explosion.owner = explosion.computerKills = owner;
        explosion.addOnRange = range;
        explosion.addOnExplosion = force;
        placed.Get<IOwner>()?.SetLeader(owner);
        explosion.ActivateWeapon();
        NetServer.Spawn(placed);
        if (definition.m_FireClip is not null)
            CallRpcPlaySound(definition.m_WeaponType);
    }

    /// <summary>
    /// Only the weapon's type is sent, and each client looks up the clip itself. Without an audio
    /// source nothing is played.
    /// </summary>
    private void RpcPlaySound(Weapon pWeapon) =>
        m_ShootingAudio?.PlayOnce(InventoryManager.Instance?.GetItem(pWeapon).m_FireClip);
}
