using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// Counts on the server the equipment that a client uses, such as mines. Which kinds its player has equipped, and how many pieces
/// are left, is only known on the owner's device.
/// </summary>
public sealed partial class SecondaryWeapon
{
    /// <summary>Metres by which the vehicle may have been away from the positions that its client has reported for it.</summary>
    private const float k_Misplaced = 1.5f;

    private readonly Dictionary<ArtefactType, int> m_Placed = [];

    /// <summary>The kinds that the vehicle has used since it last returned to the battle.</summary>
    private readonly HashSet<ArtefactType> m_Used = [];

    /// <summary>On the server: begins to count the pieces anew, since the stock is refilled.</summary>
    internal void ForgetPlaced() => m_Placed.Clear();

    /// <summary>
    /// On the server: begins to count pieces and kinds anew. Called when the vehicle returns to the battle, before which its
    /// player can equip something else.
    /// </summary>
    internal void ForgetUsed()
    {
        ForgetPlaced();
        m_Used.Clear();
    }

    /// <summary>
    /// On the server: whether the vehicle can carry this kind of equipment besides the others that it has used. Each kind takes
    /// one of the vehicle's places, unless an active booster lends it.
    /// </summary>
    internal bool CanCarry(ArtefactType pKind)
    {
        if (!FairPlay.IsOfStranger(this) || m_Used.Contains(pKind))
            return true;
        var lent = m_Used.Append(pKind).Count(UpgradeLibrary.ConsumableList.Lends);
        if (m_Used.Count >= Definition.maxSlots + Math.Min(lent, PlayerDataManager.k_maxBuffer))
            return false;
        m_Used.Add(pKind);
        return true;
    }

    /// <summary>
    /// Whether the vehicle can have a piece left for each of the places, and can have been there. If so, the pieces are counted.
    /// </summary>
    internal bool MayPlace(ArtefactType pKind, params ReadOnlySpan<Vector3> pPlaces)
    {
        if (Net.Owner is null or { IsLocal: true })
            return true;
        var artefact = ArtefactLibrary.DefinitionOf(pKind);
        foreach (var place in pPlaces)
        {
            if (!CanHaveBrought(place))
                return false;
        }
        if (!FairPlay.IsOfStranger(this))
            return true;
        // While the vehicle can't fire, its player can't place equipment. Equipment that isn't a secondary weapon appears without
        // the player's doing. It is accepted even then, because the client requests it while the player still chooses the next
        // vehicle.
        if (artefact.ActiveOnSecondaryWeapon && !FairPlay.CouldFire(Object))
            return false;
        var best = BestUpgrades.Of(pKind).ApplyAddOn(artefact);
        var placed = m_Placed.GetValueOrDefault(pKind) + pPlaces.Length;
        if (placed > FullStock(Definition, best) || !CanCarry(pKind))
            return false;
        m_Placed[pKind] = placed;
        return true;
    }

    private TankTypeDefinition Definition => TankLibrary.GetTankDataForId(m_landVehicle?.vehicleID ?? "");

    /// <summary>
    /// Whether the vehicle can have dropped something at the place. If the vehicle was nowhere near, this is recorded as an error
    /// of its client.
    /// </summary>
    private bool CanHaveBrought(Vector3 pPlace)
    {
        if (m_landVehicle is null)
            return FairPlay.IsWithinReach(Object, pPlace);
        var most = m_landVehicle.LaunchDistance + k_Misplaced;
        return FairPlay.WasNear(Net, pPlace, most, "places equipment where its vehicle hasn't been")
            && !DrivableGround.IsWallBetween(FairPlay.NearestPlace(Object, pPlace), pPlace);
    }
}
