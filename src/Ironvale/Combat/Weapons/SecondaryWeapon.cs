using Ironvale.Combat.Items;
using Ironvale.Engine.Audio;
using Ironvale.Net;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// What a vehicle carries besides its gun: mines, turrets, drones. The peer that drives the vehicle keeps the stock; the server
/// places what is launched.
/// </summary>
public sealed partial class SecondaryWeapon : KvoNetworkBehaviour
{
    /// <summary>Another one was selected.</summary>
    public event Action? onChangeSecondaryWeapon { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }

    public AudioSource? m_ShootingAudio { get; set; }

    /// <summary>Places one of the selected kind behind the vehicle. False when it can't.</summary>
    public bool Laucher() => throw new NotImplementedException();

    public void SelectNextSecondaryWeapon() => throw new NotImplementedException();

    public void SelectPriorSecondaryWeapon() => throw new NotImplementedException();

    public void SelectSecondaryWeapon(ArtefactType pArtefactType) => throw new NotImplementedException();

    /// <summary>How many kinds there are to select.</summary>
    public int CountSecondaryWeapons() => throw new NotImplementedException();

    /// <summary>An entry of zeros for a kind that isn't carried.</summary>
    public ArtefactCount GetByTypeSecondaryWeapons(ArtefactType pArtefactType) => throw new NotImplementedException();

    public void RestoreCountSecondaryWeapons() => throw new NotImplementedException();

    public void RestoreCountSecondaryWeapons(params ReadOnlySpan<ArtefactType> pArtefactTypes) => throw new NotImplementedException();

    /// <summary>What is left of the selected kind.</summary>
    public int GetItensCount() => throw new NotImplementedException();

    public int GetItensCount(Weapon pWeapon, ArtefactType pArtefactType) => throw new NotImplementedException();

    public void SetItensCount(Weapon pWeapon, ArtefactType pArtefactType, int pCount) => throw new NotImplementedException();
}
