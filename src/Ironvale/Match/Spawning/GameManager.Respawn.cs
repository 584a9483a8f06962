using Ironvale.Engine.Multiplayer;
using Ironvale.Match.Rules;
using Ironvale.Net;
using Ironvale.UI.Framework;

namespace Ironvale.Match;

/// <summary>Brings destroyed tanks back. Meanwhile a player can choose a vehicle; a bot only waits.</summary>
public sealed partial class GameManager
{
    private readonly Action<uint, bool, short, ushort> CallRespawnTank;
    private readonly Action<NetConnection, uint, bool, ushort, ushort> CallTargetRespawnTank;

    // On the server: the tanks that wait for their return, each with the shield points that it will have at least.
    private readonly Dictionary<TankManager, float> m_waitPlayerSpawn = [];

    /// <summary>On the server: brings a tank back at the free spawn point with the least danger.</summary>
    public void RespawnTank(TankManager tank, bool enableTank, float respawnTime) =>
        RespawnTank(tank, enableTank, respawnTime, shield: 0, randomPoint: true, spawnPointIndex: -1);

    /// <summary>On the server: brings a tank back. Does nothing once the match is decided.</summary>
    /// <param name="tank">The tank that returns.</param>
    /// <param name="enableTank">Whether the tank may move immediately, instead of in the next round.</param>
    /// <param name="respawnTime">
    /// Seconds for the player to choose a vehicle, or for a bot to wait; 0 brings the tank back now.
    /// </param>
    /// <param name="shield">The points that the tank's shield has at least.</param>
    /// <param name="randomPoint">Whether the tank gets the free spawn point with the least danger.</param>
    /// <param name="spawnPointIndex">
    /// The index of the spawn point if randomPoint is false; -1 brings the tank back where it is or, in a level, where its player
    /// was safe last.
    /// </param>
    public void RespawnTank(
        TankManager tank, bool enableTank, float respawnTime, float shield, bool randomPoint, short spawnPointIndex)
    {
        if (!Only.OnServer() || Rules.MatchOver || !IsHere(tank))
            return;
        if (respawnTime <= 0.001f)
        {
            RespawnNow(tank, enableTank, shield, randomPoint, spawnPointIndex);
            return;
        }
        if (tank.m_PlayerIdentity!.Net.Owner is { } owner)
        {
            m_waitPlayerSpawn[tank] = shield;
            CallTargetRespawnTank(
                owner, tank.m_PlayerIdentity.NetId, enableTank, NetworkUtil.Compress(respawnTime), NetworkUtil.Compress(shield));
            return;
        }
        if (!m_waitPlayerSpawn.TryAdd(tank, shield))
            return;
        ExecuteAfterTime(respawnTime, () =>
        {
            if (m_waitPlayerSpawn.ContainsKey(tank))
                RespawnTank(tank, enableTank, 0, shield, randomPoint, spawnPointIndex);
        });
    }

    /// <summary>On the server: places all tanks for the next round. They can't move yet.</summary>
    public void RespawnTankAllTanks()
    {
        if (!Only.OnServer())
            return;
        foreach (var tank in s_Tanks)
            tank.m_Health?.ClearCurrentSpawnPoint();
        // Living tanks are moved first, so that the others get places away from the new positions of living enemies.
        foreach (var tank in s_Tanks.OrderByDescending(static tank => tank.IsAlive).ToArray())
        {
            var index = IsMultiPlayerMode ? FindPlaceFor(tank) : (short)-1;
            RespawnTank(tank, enableTank: false, 0, shield: 0, randomPoint: false, index);
        }
    }

    /// <summary>On the server: whether a destroyed tank waits for its return, and the shield that it will have then.</summary>
    internal bool IsWaitingForPlayer(TankManager tank, out float shield) => m_waitPlayerSpawn.TryGetValue(tank, out shield);

    /// <summary>Whether the tank is still part of the match. It may have left while its return was delayed.</summary>
    private static bool IsHere(TankManager tank) => s_Tanks.Contains(tank) && tank.m_Instance is { ActiveInTree: true };

    /// <summary>
    /// Finds a spawn point where no enemy and no mine is close, or else the one with the least danger. Returns -1 when none is
    /// free.
    /// </summary>
    private static short FindPlaceFor(TankManager comer) => SpawnManager.Instance?.GetRandomEmptySpawnPointIndex(
        place => Ambush.PerilAt(place, other => AreEnemies(comer.m_Instance, other)) + (FirmGround.HasMine(place) ? 1 : 0)) ?? -1;

    private void RespawnNow(TankManager tank, bool enableTank, float shield, bool randomPoint, short index)
    {
        m_waitPlayerSpawn.Remove(tank);
        if (randomPoint)
            index = FindPlaceFor(tank);
        if (index >= 0)
            tank.TakeSpawnPoint(SpawnManager.Instance!.GetSpawnPointByIndex(index));
        var netId = tank.m_PlayerIdentity!.NetId;
        CallRespawnTank(netId, enableTank, index, NetworkUtil.Compress(shield));
    }

    private void RpcRespawnTank(uint netId, bool enableTank, short spawnPointIndex, ushort shield) =>
        ClientRespawnTank(netId, enableTank, spawnPointIndex, NetworkUtil.DecompressFloat(shield));

    /// <summary>Runs on the server and on each client when a tank comes back.</summary>
    private void ClientRespawnTank(uint netId, bool enableTank, short spawnPointIndex, float shield)
    {
        if (rulesProcessor is not { MatchOver: false } || FindTankByInstance(NetObject.Find(netId)?.Object) is not { } tank)
            return;
        var point = SpawnManager.Instance?.GetSpawnPointTransformByIndex(spawnPointIndex);
        if (point is null)
            (rulesProcessor as SinglePlayerRulesProcessor)?.Trail.Return(tank);
        tank.Reset(point);
        if (!enableTank)
            return;
        ExecuteAfterTime(0.2f, () =>
        {
            if (IsDecided || !IsHere(tank))
                return;
            tank.Enable(canMove: true);
            // The shield is the one that was granted for the return, or that of the tank's vehicle if it is stronger. Only the
            // server sets it.
            if (NetServer.IsActive)
                tank.m_Health!.SetShieldLevel(MathF.Max(shield, tank.m_Health.defaultShieldLevel));
        });
    }

    /// <summary>Runs on the device of the player whose tank was destroyed: lets the player choose a vehicle.</summary>
    private void TargetRespawnTank(NetConnection server, uint netId, bool enableTank, ushort respawnTime, ushort shield)
    {
        // A player who continues a lost mission chooses a vehicle before the round, in the state Continue or Preround.
        if (FindTankByInstance(NetObject.Find(netId)?.Object) is not { } tank
            || WindowsManager.Instance is not { inGameScene: true } windows
            || CurrentOrNextState is not (GameState.Playing or GameState.Continue or GameState.Preround))
            return;
        windows.ShowRespawnPanel(tank, NetworkUtil.DecompressFloat(respawnTime), (vehicleID, decal, skin, durability) =>
        {
            if (NetClient.ReadyConnection is not null && IsHere(tank))
                tank.m_PlayerIdentity!.CallCmdSpawnPlayerTank(vehicleID, decal, skin, durability, shield);
        });
    }
}
