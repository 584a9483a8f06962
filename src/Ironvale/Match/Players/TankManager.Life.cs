using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Match;

/// <summary>What happens when the tank is destroyed and when it comes back, and how it looks and sounds.</summary>
public sealed partial class TankManager
{
    private ApplyDecal? m_ApplyDecal;
    private SceneObject? m_LastRender;

    /// <summary>Restores the tank completely, and moves it to the spawn point. Without one it stays where it is.</summary>
    public void Reset(SceneObject? spawnPoint)
    {
        m_markSelfDestroy = false;
        CameAt = double.PositiveInfinity;
        m_Shooting?.SetDefaults();
        m_Health?.SetDefaults();
        autoFire?.CancelAutoFire();
        m_PlayMove?.SetDefaults();
        m_Instance.Get<SecondaryWeapon>()?.ForgetUsed();
        MoveToSpawnLocation(spawnPoint ?? m_Instance);
        m_LandVehicle?.SetDefaults();
    }

    public void MoveToSpawnLocation(SceneObject spawnPoint) => MoveTo(spawnPoint.Position, spawnPoint.Rotation);

    internal void MoveTo(Vector3 place, Quaternion rotation)
    {
        m_Instance.SetPose(place, rotation);
        if (m_Instance.Get<KvoNetworkTransform>() is not { HasAuthority: false } sync)
            return;
        // The place of the owner's last pose may still wait for the next physics step, which would move the tank back.
        m_Instance.Get<Body>()?.MoveTo(place);
        m_Instance.Get<Body>()?.TurnTo(rotation);
        // Without this, the server's copy of the tank would glide back to the last position that the owner has sent, until a new
        // one arrives, and the server would believe that the owner has driven from there.
        sync.lastSyncTime = 0;
    }

    /// <summary>
    /// On the server: destroys the tank after a number of seconds, and then removes it from the match. A tank that is already
    /// destroyed is removed immediately. Returns false if this was called before.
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

    /// <summary>
    /// Prepares the sound of the tank of this device's player: whether the match is heard from the tank, and whether the charging
    /// of its gun is audible.
    /// </summary>
    public void SetupAudio(bool enableAudioListen, bool playChargingClip)
    {
        if (m_Shooting is not null)
            m_Shooting.playChargingClip = playChargingClip;
        if (enableAudioListen && m_PlayMove?.audioListener is { } listener)
            AudioManager.Instance?.AddPlayerListener(listener);
    }

    /// <summary>Applies decals, camouflage and traces of wear to the tank.</summary>
    /// <param name="decal">The ids of the decals, with semicolons between.</param>
    /// <param name="skin">The id of the camouflage.</param>
    /// <param name="durability">The durability, from 0 (worn out) to 100.</param>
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

    /// <summary>
    /// Handles the tank's death, on the server and on each client. If this throws an exception, other listeners are still called.
    /// </summary>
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
        // The rules may have decided that the tank leaves the match.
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
