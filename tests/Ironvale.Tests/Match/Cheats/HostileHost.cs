using Ironvale.Combat.Weapons;
using Ironvale.Content.Items;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Profile;

namespace Ironvale.Tests.Match;

/// <summary>What a changed match server sends to its guests, and what the tests look at on a guest's device.</summary>
internal static class HostileHost
{
    private const int CallToClient = 2;
    private const string Vehicle = "armorcar";

    /// <summary>How many deaths the guest's vehicle shows by its wear.</summary>
    public static int DeathsInWear => (int)MathF.Round(
        (GameConsts.k_maxDurability - PlayerDataManager.Instance!.GetUnlockedTank(Vehicle).durability)
            / KvRemoteSettings.DarabilityCostPerDies);

    /// <summary>The steps that the guest has made towards achievements, and the points and coins of the round.</summary>
    public static (int Steps, uint Points, int Coins) Gains
    {
        get
        {
            var player = PlayerDataManager.Instance!;
            return (player.GetUnlockAchievements().Sum(static one => one.CurrentSteps), player.roundScore, player.roundCurrency);
        }
    }

    /// <summary>On the guest's device: gives the player the vehicle, and lets the player's tank play for that profile.</summary>
    public static void PlayWithOwnVehicle(string name)
    {
        Front.Own(Vehicle);
        Front.PlayFor(name);
    }

    /// <summary>Says again and again that a tank is destroyed, which is whole.</summary>
    public static void AnnounceDeath(string victim, string killer, int times)
    {
        for (var i = 0; i < times; i++)
        {
            Call(0x7B9BE09E, Front.Tank(victim), message =>
            {
                message.WritePacked(Front.Tank(killer).m_PlayerIdentity!.NetId);
                message.Write((int)Weapon.TankMine);
            });
        }
    }

    /// <summary>Says that the guest has done what each achievement is given for.</summary>
    public static void GiveAllAchievements(string guest)
    {
        foreach (var achievement in Achievements.GetListAchievements())
            Call(2745750301, Front.Tank(guest), message => message.Write(achievement.ID));
    }

    /// <summary>Places a drone to pick up right where a guest's tank is.</summary>
    public static void DropDroneOn(string guest) =>
        SmallMatch.Spawn(PickupTemplates.Drone, Front.Tank(guest).m_Instance.Position);

    /// <summary>Sends a short text whose parts stand for long ones.</summary>
    public static void CoverScreen() => Call(745566509, Front.Match, static message =>
        message.Write("<size=900>" + string.Concat(Enumerable.Repeat("[@#<null(Geral.Tip1)>@#]", 150))));

    private static void Call(uint id, TankManager tank, Action<NetWriter> write) => Call(id, tank.m_PlayerIdentity!, write);

    private static void Call(uint id, NetComponent component, Action<NetWriter> write)
    {
        var message = NetWriter.Message(CallToClient);
        message.WritePacked(id);
        message.WritePacked(component.NetId);
        write(message);
        foreach (var connection in NetServer.Connections)
            connection.Send(message);
    }
}
