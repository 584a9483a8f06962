using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Weapons;

/// <summary>The server counts too what a client places, since the stock itself is known on the owner's device alone.</summary>
public sealed partial class SecondaryWeapon
{
    private readonly Dictionary<ArtefactType, int> m_Placed = [];

    /// <summary>On the server, when the stock is filled up: with a new life, or by an ammunition box.</summary>
    internal void ForgetPlaced() => m_Placed.Clear();

    /// <summary>Whether the vehicle can still have so many, and can have brought them there.</summary>
    internal bool MayPlace(ArtefactType pKind, Vector3 pPosition, int pCount = 1)
    {
        if (!FairPlay.IsOfStranger(this))
            return true;
        var artefact = ArtefactLibrary.DefinitionOf(pKind);
        // What comes by itself with an equipped item is asked for while its player still chooses his next vehicle.
        if (artefact.ActiveOnSecondaryWeapon && !FairPlay.CouldFire(Object))
            return false;
        var best = BestUpgrades.Of(pKind).ApplyAddOn(artefact);
        var placed = m_Placed.GetValueOrDefault(pKind) + pCount;
        if (placed > FullStock(TankLibrary.GetTankDataForId(m_landVehicle?.vehicleID ?? ""), best)
            || !FairPlay.IsWithinReach(Object, pPosition))
            return false;
        m_Placed[pKind] = placed;
        return true;
    }
}
