using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Match;

/// <summary>Messages about the player between the player's own device and the server.</summary>
public sealed partial class PlayerIdentity
{
    // The most characters of an accepted text: enough for the names of all decals of a vehicle.
    private const int k_LongestText = 500;
    private const int k_MostBytesOfText = 4 * k_LongestText;

    private readonly Action<bool> CallRpcSetLeader;
    private bool m_addListem;

    /// <summary>
    /// On the owner's client: asks the server to bring the player's tank back. The arguments are the vehicle, the decals, the
    /// camouflage, the durability, and a shield, which the server ignores.
    /// </summary>
    public Action<string, string, string, byte, ushort> CallCmdSpawnPlayerTank { get; }

    /// <summary>On the server: reports progress towards an achievement to the profile on a client's device.</summary>
    public Action<NetConnection, string> CallTargetAchievement { get; }

    /// <summary>
    /// On the server: marks the player as the one who leads the score table, or removes the mark. A fixed name that nothing uses.
    /// </summary>
    public void SetLeader(bool leader) => CallRpcSetLeader(leader);

    /// <summary>
    /// On the server: reports progress towards an achievement to the player's own profile. Does nothing for bots.
    /// </summary>
    public void ReportAchievement(string id)
    {
        if (Net.Owner is { } owner)
            CallTargetAchievement(owner, id);
    }

    /// <summary>
    /// On the server: reports to the player's own profile what the player has done, if it counts for achievements. Does nothing
    /// for bots.
    /// </summary>
    public void ReportDeed(Deed deed)
    {
        foreach (var id in Achievements.For(deed))
            ReportAchievement(id);
    }

    /// <summary>Returns a client's text, or an empty one if it is too long to be sent to all clients.</summary>
    internal static string Limit(string text) => text.Length <= k_LongestText ? text : "";

    /// <summary>
    /// Brings the player's tank back if the server waits for the player to choose a vehicle. The tank gets the shield that the
    /// server has chosen; the client's value is ignored.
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
        durability = Math.Min(newDurability, (byte)GameConsts.k_maxDurability);
        match.RespawnTank(tank, enableTank: true, 0, offered, randomPoint: GameManager.IsMultiPlayerMode, spawnPointIndex: -1);
    }

    private void RpcSetLeader(bool leader) => m_isLeader = leader;

    private void TargetAchievement(NetConnection server, string id)
    {
        if (ServersWord.CanHaveDone(Achievements.DeedOf(id), tankManager?.deadCount ?? 0))
            PlayerDataManager.Instance?.ReportAchievement(m_UserID, id, pSilent: false);
    }

    /// <summary>Reads the vehicle's durability again, which falls during a match.</summary>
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
            PlayerDataManager.Instance?.ReportDeed(m_UserID, Deed.PlayWithPad);
    }

    private void OnRenameKeyUser(string former, string current)
    {
        if (former == m_UserID)
            m_UserID.Value = current;
    }
}
