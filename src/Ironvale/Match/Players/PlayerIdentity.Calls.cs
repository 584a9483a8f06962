using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Match;

/// <summary>What the player's own device and the server tell each other about the player.</summary>
public sealed partial class PlayerIdentity
{
    // Of all names of decals together.
    private const int k_LongestText = 500;

    private readonly Action<bool> CallRpcSetLeader;
    private bool m_addListem;

    /// <summary>On the owner's client: comes back with this vehicle, decal, skin, durability and shield.</summary>
    public Action<string, string, string, byte, ushort> CallCmdSpawnPlayerTank { get; }

    /// <summary>On the server: notes a step towards an achievement in the profile on that client's device.</summary>
    public Action<NetConnection, string> CallTargetAchievement { get; }

    /// <summary>On the server: makes this player a leader, or no longer.</summary>
    public void SetLeader(bool leader) => CallRpcSetLeader(leader);

    /// <summary>On the server: notes a step towards an achievement in the player's own profile. Bots have none.</summary>
    public void ReportAchievement(string id)
    {
        if (Net.Owner is { } owner)
            CallTargetAchievement(owner, id);
    }

    /// <summary>What a client says of itself, but nothing that is too long for a message to everybody.</summary>
    internal static string Limit(string text) => text.Length <= k_LongestText ? text : "";

    /// <summary>
    /// Only while the server waits for this player's choice, and with the shield that it has offered: the one that the client
    /// names is left unread.
    /// </summary>
    private void CmdSpawnPlayerTank(string vehicleID, string newDecal, string newSkin, byte newDurability, ushort shield)
    {
        if (GameManager.Instance is not { } match || tankManager is not { m_LandVehicle: { } vehicle } tank
            || !match.IsWaitingForPlayer(tank, out var offered))
            return;
        newDecal = Limit(newDecal);
        newSkin = Limit(newSkin);
        if (vehicleID != vehicle.vehicleID && TankLibrary.GetTankDataForId(vehicleID).id.Length > 0)
        {
            decal = "";
            vehicle.vehicleID = vehicleID;
        }
        if (newDecal != decal)
            decal = newDecal;
        if (newSkin != skin)
            skin = newSkin;
        durability = Math.Min(newDurability, (byte)100);
        match.RespawnTank(tank, enableTank: true, 0, offered, randomPoint: GameManager.IsMultiPlayerMode, spawnPointIndex: -1);
    }

    private void RpcSetLeader(bool leader) => m_isLeader = leader;

    private void TargetAchievement(NetConnection server, string id) =>
        PlayerDataManager.Instance?.ReportAchievement(m_UserID, id, pSilent: false);

    /// <summary>The player's vehicle wears out while it is driven.</summary>
    private void UpdateDurability(object? payload)
    {
        if (tankManager?.m_LandVehicle is not { } vehicle || !PlayerDataManager.InstanceExists)
            return;
        var owned = PlayerDataManager.Instance.GetUnlockedTank(vehicle.vehicleID);
        if (owned.tankID.Length > 0)
            durability = (byte)owned.durability;
    }

    private void OnDeviceInUse(int player, InputDevice? device)
    {
        var isPad = device is not null && device != InputDevice.None && device != InputDevices.Touch;
        if (isPad && player == Net.LocalPlayerId + 1)
            PlayerDataManager.Instance?.ReportAchievement(m_UserID, GameConsts.achievement_joystick, pSilent: false);
    }

    private void OnRenameKeyUser(string former, string current)
    {
        if (former == m_UserID)
            m_UserID.Value = current;
    }
}
