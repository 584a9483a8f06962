using Ironvale.Combat.Control;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;
using Ironvale.Online.Rooms;
using Ironvale.UI.Hud;

namespace Ironvale.Match;

/// <summary>A player who is lost on the way keeps the tank for a while, and a bot drives it.</summary>
public sealed partial class GameManager
{
    // On the server by the player's secret id; on a client, its own tanks by their place in the list.
    private readonly Dictionary<string, TankManager> m_playesLost = [];

    /// <summary>On the server: whether a tank is kept for that player.</summary>
    public bool playerInWaintReconnection(string userId) => Only.OnServer() && m_playesLost.ContainsKey(userId);

    /// <summary>On the server: keeps the tank of a player whose connection has timed out.</summary>
    public void ChangePlayerToBot(SceneObject playerObject, LanvexSvmPlayer player)
    {
        if (!Only.OnServer() || FindTankByInstance(playerObject) is not { } tank)
            return;
        // What belongs to the server doesn't end with the connection.
        NetServer.SetOwner(playerObject, null);
        m_playesLost[player.userID] = tank;
        tank.ChangeControlToBot();
        if (m_waitPlayerSpawn.ContainsKey(tank))
            RespawnTank(tank, enableTank: true, respawnTime: 0);
    }

    /// <summary>On the server: the player is back.</summary>
    /// <param name="playerControllerId">Number of the player on the device.</param>
    /// <param name="player">With the new connection.</param>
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

    /// <summary>On the server: the player has been away too long. False if no tank was kept.</summary>
    public bool removePlayerWaintReconnection(string userId)
    {
        if (!Only.OnServer() || !m_playesLost.Remove(userId, out var tank))
            return false;
        tank.MarkSelfDestroy(0);
        return true;
    }

    /// <summary>On a client whose connection has timed out: its own tanks stop.</summary>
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

    /// <summary>On a client that is connected again and has been shown all objects.</summary>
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

    /// <summary>The server knows the player again.</summary>
    private static void onValidAcessToken(PlayMove control)
    {
        control.EventOnStartLocalPlayer -= onValidAcessToken;
        HUDPanel.ShowMessager("");
    }
}
