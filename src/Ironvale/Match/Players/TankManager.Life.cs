using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.Match;

/// <summary>A tank's deaths and its returns, and how it looks.</summary>
public sealed partial class TankManager
{
    private ApplyDecal? m_ApplyDecal;
    private SceneObject? m_LastRender;

    /// <summary>Makes the tank as good as new, at another place if one is given.</summary>
    public void Reset(SceneObject? spawnPoint)
    {
        m_markSelfDestroy = false;
        CameAt = double.PositiveInfinity;
        m_Shooting?.SetDefaults();
        m_Health?.SetDefaults();
        autoFire?.CancelAutoFire();
        m_PlayMove?.SetDefaults();
        m_Instance.Get<SecondaryWeapon>()?.ForgetPlaced();
        if (m_PlayerIdentity is { Equipment: not null } player)
            Scenes.FindFirst<GameNetworkManager>()?.UpdateEquipment(player);
        MoveToSpawnLocation(spawnPoint);
        m_LandVehicle?.SetDefaults();
    }

    public void MoveToSpawnLocation(SceneObject? spawnPoint)
    {
        if (spawnPoint is null)
            return;
        m_Instance.SetPose(spawnPoint.Position, spawnPoint.Rotation);
        // Otherwise it would head back to where its owner last was, until the owner speaks from here.
        m_Instance.Get<KvoNetworkTransform>()?.lastSyncTime = 0;
    }

    /// <summary>
    /// On the server: lets the tank die after so many seconds and then leave the match for good. A dead one, which can't die
    /// again, leaves at once. False if that has been decided before.
    /// </summary>
    public bool MarkSelfDestroy(float delay)
    {
        if (m_markSelfDestroy)
            return false;
        m_markSelfDestroy = true;
        if (IsAlive)
            m_Health!.StartSelfDestory(delay);
        else
            Leave();
        return true;
    }

    /// <summary>The device's own player hears the match from this tank, and its gun charging.</summary>
    public void SetupAudio(bool enableAudioListen, bool playChargingClip)
    {
        if (m_Shooting is not null)
            m_Shooting.playChargingClip = playChargingClip;
        if (enableAudioListen && m_PlayMove?.audioListener is { } listener)
            AudioManager.Instance?.AddPlayerListener(listener);
    }

    /// <summary>Paints the tank.</summary>
    /// <param name="decal">Ids of decals, with semicolons between.</param>
    /// <param name="skin">Id of the camouflage.</param>
    /// <param name="durability">From 0, worn out, to 100.</param>
    public void applyDecal(string decal, string skin, byte durability)
    {
        if (m_LandVehicle?.render is not { } render)
            return;
        if (!m_ApplyDecal.IsAlive() || m_LastRender != render.Object)
        {
            m_ApplyDecal = render.Object.Get<ApplyDecal>();
            m_LastRender = render.Object;
        }
        if (m_ApplyDecal is not { } look)
            return;
        look.applyDecal(decal);
        look.durability(durability);
        look.applySkinComo(skin);
    }

    /// <summary>On every peer. Others hear of the death whatever goes wrong here.</summary>
    private void OnDeath(uint killerNetId, Weapon weapon) =>
        Guard.Call((Tank: this, killerNetId, weapon), static death => death.Tank.HandleDeath(death.killerNetId, death.weapon));

    private void HandleDeath(uint killerNetId, Weapon weapon)
    {
        if (!m_markSelfDestroy && GameManager.Instance is { } match)
        {
            deadCount++;
            if (!match.isServer)
                m_Health!.m_LastEnemyAttack = NetClient.Find(killerNetId)?.Object;
            match.HandleKill(this, weapon);
        }
        // The kill may have decided that the tank goes.
        if (!m_markSelfDestroy)
        {
            Disable();
            return;
        }
        m_Health!.onDeath -= OnDeath;
        Leave();
    }

    private void Leave()
    {
        if (NetServer.IsActive)
            Util.RemoveNetworkInstance(m_Instance, pDestroy: false);
    }
}
