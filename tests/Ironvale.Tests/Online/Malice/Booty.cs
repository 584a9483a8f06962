using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Items;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Online;

/// <summary>What an attacker could take from others or do to them. The methods run on the match's server.</summary>
internal static class Booty
{
    private static readonly SortedSet<short> Heard = [];

    public static uint[] Objects => [.. NetServer.Objects.Select(static one => one.NetId)];

    /// <summary>The messages of clients without a tank that the match has handled.</summary>
    public static short[] HeardFromStrangers => [.. Heard];

    /// <summary>
    /// Keeps bots and visitors from changing anything. A player gets a gun stand, and a shield beside the tank, just too far away
    /// to be taken.
    /// </summary>
    public static void LayOut(uint tank)
    {
        const float beside = 4;
        Front.KeepOthersOut();
        foreach (var bot in GameManager.s_Tanks.Where(static one => one.m_IsBot))
            bot.Disable();
        var owner = NetServer.Find(tank)!.Object;
        SmallMatch.Spawn(PickupTemplates.Shield, owner.Position + owner.Right * beside);
        Front.PlaceGun(GameManager.FindTankByInstance(owner)!.GetName());
        Malice.Overhear(static message =>
        {
            if (NetServer.Objects.All(one => one.Owner != message.Connection))
                Heard.Add(message.Id);
        });
    }

    /// <summary>Describes all objects that don't belong to the attacker, with all that a match can change of them.</summary>
    /// <param name="attacker">The id of the attacker's tank; 0 without one.</param>
    public static string[] Of(uint attacker) =>
    [
        .. NetServer.Objects.Where(one => one.NetId != attacker && OwnerOf(one) != attacker).Select(Describe).Order(),
    ];

    private static uint? OwnerOf(NetObject one) => one.Object.Get<IOwner>()?.owner?.Get<NetObject>()?.NetId;

    private static string Describe(NetObject one)
    {
        var tank = one.Object.Get<PlayerIdentity>()?.tankManager;
        return $"{one.NetId} {one.Object.Name} of {OwnerOf(one)}, health {one.Object.Get<HealthCustom>()?.currentHealth:0}, "
            + $"used {one.Object.Get<UsingItemBase>()?.hasUsed}, score {tank?.m_Score}, {tank?.Tally}, "
            + $"shield {tank?.m_Health?.shieldLevel:0}, vehicle {tank?.m_LandVehicle?.vehicleID}";
    }
}
