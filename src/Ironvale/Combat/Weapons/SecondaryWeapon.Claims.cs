using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Match;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Weapons;

/// <summary>The server counts too what a client places, since the stock itself is known on the owner's device alone.</summary>
public sealed partial class SecondaryWeapon
{
    /// <summary>Metres by which a vehicle may have been elsewhere than its client's last words say.</summary>
    private const float k_Misplaced = 1.5f;

    private readonly Dictionary<ArtefactType, int> m_Placed = [];

    /// <summary>On the server, when the stock is filled up: with a new life, or by an ammunition box.</summary>
    internal void ForgetPlaced() => m_Placed.Clear();

    /// <summary>Whether the vehicle can still have as many as there are places, and can have brought them there.</summary>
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
        if (Object.Get<PlayerIdentity>()?.HasEquipped(pKind) == false)
        {
            FairPlay.Blame(this, $"places a {pKind} without having equipped any");
            return false;
        }
        if (!FairPlay.IsOfStranger(this))
            return true;
        // What comes by itself with an equipped item is asked for while its player still chooses his next vehicle.
        if (artefact.ActiveOnSecondaryWeapon && !FairPlay.CouldFire(Object))
            return false;
        var best = BestUpgrades.Of(pKind).ApplyAddOn(artefact);
        var placed = m_Placed.GetValueOrDefault(pKind) + pPlaces.Length;
        if (placed > FullStock(TankLibrary.GetTankDataForId(m_landVehicle?.vehicleID ?? ""), best))
            return false;
        m_Placed[pKind] = placed;
        return true;
    }

    /// <summary>Whether the vehicle has been where it drops something there. Blames its client if it was nowhere near.</summary>
    private bool CanHaveBrought(Vector3 pPlace)
    {
        if (m_landVehicle is null)
            return FairPlay.IsWithinReach(Object, pPlace);
        var vehicle = FairPlay.NearestPlace(Object, pPlace);
        var away = Vector3.Distance(vehicle, pPlace);
        var most = m_landVehicle.LaunchDistance + k_Misplaced;
        if (away > most + FairPlay.Doubt)
            FairPlay.Blame(this, "places equipment where its vehicle hasn't been");
        return away < most && !DrivableGround.IsWallBetween(vehicle, pPlace);
    }
}
