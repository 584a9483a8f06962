using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Damage;

// The armour weakens explosions, which includes the hits of shells and bullets.
public partial class HealthCustom
{
    private readonly Action<ushort, ushort> CallCmdSendAddOnToServer;

    private float m_ArmorInitial;

    public float armor { get; set; }

    public float addOnArmor { get; set; }

    /// <summary>Returns what the armour, with its upgrades, leaves of an explosion's damage.</summary>
    public float PassArmor(float pDamage) => MathF.Max(0, pDamage * (1 - armor * (1 + addOnArmor) / 100));

    public void SendAddOnToServer()
    {
        if (!NetServer.IsActive && HasAuthority && (armor > 0 || addOnArmor != 0))
            CallCmdSendAddOnToServer(NetworkUtil.Compress(armor), NetworkUtil.Compress(addOnArmor));
    }

    private void CmdSendAddOnToServer(ushort pArmor, ushort pAddOnArmor)
    {
        var sent = NetworkUtil.DecompressFloat(pArmor);
        var addOn = NetworkUtil.DecompressFloat(pAddOnArmor);
        if (!float.IsFinite(sent + addOn))
            return;
        // A client on another machine can claim neither more armour than the vehicle has on the server, nor greater upgrades than
        // the catalogue offers.
        var isOfStranger = FairPlay.IsOfStranger(this);
        armor = isOfStranger ? Math.Clamp(sent, 0, armor) : sent;
        addOnArmor = isOfStranger ? FairPlay.Limit(addOn, BestUpgrades.OfVehicles.addOnArmor) : addOn;
    }
}
