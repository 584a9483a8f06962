using Ironvale.Combat.Control;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;
using Ironvale.Online.Rooms;
using Ironvale.UI.Hud;

namespace Ironvale.Match;

/// <summary>When a player's connection is lost, the match keeps the player's tank for a while and lets a bot drive it.</summary>
public sealed partial class GameManager
{
    // The kept tanks: on the server by the player's user id, on a client by the index in s_Tanks.
    private readonly Dictionary<string, TankManager> m_playesLost = [];

    /// <summary>On the server: whether a tank is kept for the player.</summary>
    public bool playerInWaintReconnection(string userId) => Only.OnServer() && m_playesLost.ContainsKey(userId);

    /// <summary>On the server: keeps the tank of a player who may come back, and lets a bot drive it.</summary>
    public void ChangePlayerToBot(SceneObject playerObject, LanvexSvmPlayer player)
    {
        if (!Only.OnServer() || FindTankByInstance(playerObject) is not { } tank)
            return;
        // An object without an owner belongs to the server, so it stays when the connection ends.
        NetServer.SetOwner(playerObject, null);
        m_playesLost[player.userID] = tank;
        tank.ChangeControlToBot();
        if (m_waitPlayerSpawn.ContainsKey(tank))
            RespawnTank(tank, enableTank: true, respawnTime: 0);
    }

    /// <summary>On the server: gives a returned player the kept tank back.</summary>
    /// <param name="playerControllerId">The player's number on the device, from 0.</param>
    /// <param name="player">The player with the new connection.</param>
    public void ChangeControlBackToPlayer(short playerControllerId, LanvexSvmPlayer player)
    {
        if (!Only.OnServer())
            return;
        if (!m_playesLost.Remove(player.userID, out var tank))
        {
            Log.Error("There is no tank to give back: none was kept for this player.");
            return;
        }
        tank.ChangeControlBackToPlayer();
        NetServer.SetPlayer(player.Connection, playerControllerId, tank.m_Instance);
        Rules.RegenerateHUDScoreList();
    }

    /// <summary>
    /// On the server: removes the kept tank of a player who has been away too long. Returns false if none was kept.
    /// </summary>
    public bool removePlayerWaintReconnection(string userId)
    {
        if (!Only.OnServer() || !m_playesLost.Remove(userId, out var tank))
            return false;
        tank.MarkSelfDestroy(0);
        return true;
    }

    /// <summary>On a client that has lost the connection: stops and remembers the tanks of this device.</summary>
    public void OnClienteDiconnectTimeOut()
    {
        if (!Only.OnClient())
            return;
        for (var i = 0; i < s_Tanks.Count; i++)
        {
            if (s_Tanks[i] is not { m_PlayerIdentity.IsLocalPlayer: true } tank)
                continue;
            tank.DisableMoviment();
            m_playesLost[i.ToString()] = tank;
        }
    }

    /// <summary>On a client that is connected again and has received all objects: goes on with the running match.</summary>
    public void OnReconnectClientSpawnFinished()
    {
        if (!Only.OnClient())
            return;
        foreach (var tank in m_playesLost.Values)
            rulesProcessor?.TankReconnected(tank);
        foreach (var tank in s_Tanks)
        {
            if (tank.m_LandVehicle is { active: true })
                tank.Enable(canMove: state == GameState.Playing);
            else
                tank.Disable();
        }
        if (CurrentOrNextState is not (GameState.Playing or GameState.Preround))
            return;
        AudioManager.Instance?.ResumeInGameSounds();
        HUDPanel.RoundStartingFade(m_StartDelay);
        if (CurrentOrNextState == GameState.Preround)
            return;
        HUDPanel.ShowIndicatores();
        HUDPanel.ShowMessager(Strings.GetValue("Global.WaitGetAccessConnectionFail"));
        foreach (var tank in m_playesLost.Values)
        {
            tank.m_PlayMove!.EventOnStartLocalPlayer -= onValidAcessToken;
            tank.m_PlayMove.EventOnStartLocalPlayer += onValidAcessToken;
        }
    }

    /// <summary>The server has accepted the returned player, so the waiting message disappears.</summary>
    private static void onValidAcessToken(PlayMove control)
    {
        control.EventOnStartLocalPlayer -= onValidAcessToken;
        HUDPanel.ShowMessager("");
    }
}
