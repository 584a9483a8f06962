using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// Missiles that are visible on their launcher before they fly. They are networked objects from the start. The server mounts them
/// and sends the clients their ids.
/// </summary>
public sealed partial class Shooting
{
    private readonly SyncedList<uint> m_NetworkLocalPoolShell;
    private readonly List<SceneObject> m_LocalPoolShell = [];
    private readonly Action CallCmdResetPositionShell;
    private Routine? m_Search;

    /// <summary>The missiles that are mounted now.</summary>
    public IReadOnlyList<SceneObject> MountedShells => m_LocalPoolShell;

    private bool IsEmptyLauncher => shellPosicion.Length > 0 && GetFireTransform() is null;

    /// <summary>
    /// The places of missiles on the model; empty for guns without visible missiles. Missiles that are part of the model are
    /// hidden, because the server mounts real ones in their places.
    /// </summary>
    public SceneObject[] shellPosicion
    {
        get;
        set
        {
            field = value;
            foreach (var post in value)
                post.Get<MeshRenderer>()?.Enabled = false;
        }
    } = [];

    /// <summary>Whether the missiles are turned by 180 degrees about the upright axis of their places.</summary>
    public bool m_InverterShellPosition { get; set; }

    /// <summary>Seconds to load an empty launcher, besides the usual pause between two shots.</summary>
    public float m_ReloadTime { get; set; } = 2;

    /// <summary>On the client or server with authority over the gun: mounts missing missiles.</summary>
    public void SpawLocalPoolShell()
    {
        if (!HasAuthority || m_currentWeaponDefItem.m_WeaponType == Weapon.none || m_LocalPoolShell.Count == shellPosicion.Length)
            return;
        if (m_CurrentWeapon == weapon)
            ResetPositionShell();
        else
            SetupShooting();
    }

    public void DespawLocalPoolShell()
    {
        foreach (var post in shellPosicion)
        {
            if (post.IsAlive())
                glueHelper.ClearGlue(post);
        }
        for (var i = m_LocalPoolShell.Count - 1; i >= 0 && NetServer.IsActive; i--)
            Util.RemoveNetworkInstance(m_LocalPoolShell[i], pDestroy: false);
        m_LocalPoolShell.Clear();
    }

    /// <summary>Refills the ammunition and mounts all missiles.</summary>
    public void ResetPositionShell()
    {
        Networkm_CurrentCountAmmo = maxCountAmmo;
        if (shellPosicion.Length > 0)
            MountShells();
    }

    /// <summary>Shows the mounted missiles.</summary>
    public void Enable() => Show(true);

    /// <summary>Hides the mounted missiles.</summary>
    public void Disable() => Show(false);

    private void Show(bool pShown)
    {
        foreach (var shell in m_LocalPoolShell)
            shell.Active = pShown;
    }

    private void MountShells()
    {
        if (NetServer.IsActive)
            ServerResetPositionShell();
        else
            CallCmdResetPositionShell();
    }

    private void CmdResetPositionShell() => ServerResetPositionShell();

    private void ServerResetPositionShell()
    {
        if (!Only.OnServer())
            return;
        m_LocalPoolShell.Clear();
        m_NetworkLocalPoolShell.Items.Clear();
        for (var i = 0; i < shellPosicion.Length && (maxCountAmmo < 0 || i < m_CurrentCountAmmo); i++)
        {
            if ((ShellOn(shellPosicion[i]) ?? Mount(shellPosicion[i])) is not { } shell)
                break;
            m_LocalPoolShell.Add(shell);
            m_NetworkLocalPoolShell.Items.Add(shell.Require<NetObject>().NetId);
        }
        m_NetworkLocalPoolShell.MarkDirty();
    }

    private static SceneObject? ShellOn(SceneObject pPost) =>
        pPost.Get<glue>()?.rumTimeLinkedobjects.Select(static one =>
            one.m_Transform).FirstOrDefault(static one => one.Get<ITrajectory>() is not null);

    private SceneObject? Mount(SceneObject pPost)
    {
        if (m_currentWeaponDefItem.m_PrefabBullet is not { } template || Pool.Find(Util.k_Pool) is not { } pool)
            return null;
        var shell = pool.Take(template, GameConsts.k_parkPos);
        Attach(shell, pPost);
        var charge = Arm(shell.Require<Explosion>(), pCharge: 0);
        charge.DeactivateWeapon();
        charge.isMounted = true;
        NetServer.Spawn(shell);
        return shell;
    }

    private void Attach(SceneObject pShell, SceneObject pPost)
    {
        glueHelper.AddGlueCenter(pPost, pShell, m_InverterShellPosition);
        // The glue moves the missile to its place only late in the frame, but the next shot may need its position earlier.
        pShell.SetPose(
            pPost.Position, m_InverterShellPosition ? pPost.Rotation * Rotations.FromEuler(0, 180, 0) : pPost.Rotation);
        pPost.Get<ParticleSystem>()?.Stop();
    }

    private SceneObject? TakeMountedShell()
    {
        if (shellPosicion.Length == 0 || m_LocalPoolShell.Count == 0)
            return null;
        var last = m_LocalPoolShell.Count - 1;
        var shell = m_LocalPoolShell[last];
        m_LocalPoolShell.RemoveAt(last);
        m_NetworkLocalPoolShell.Items.RemoveAt(last);
        m_NetworkLocalPoolShell.MarkDirty();
        glueHelper.RemoveGlue(shellPosicion[last], shell);
        shell.Require<Explosion>().isMounted = false;
        return shell;
    }

    /// <summary>
    /// On a client: mounts the missiles that the server has mounted, as soon as this client has received all of them.
    /// </summary>
    private void RebuildShells()
    {
        m_Search?.Stop();
        if (m_NetworkLocalPoolShell.Items.Count > 0 || m_LocalPoolShell.Count > 0)
            m_Search = StartRoutine(FindShells());
    }

    private IEnumerator<Wait?> FindShells()
    {
        while (!m_NetworkLocalPoolShell.Items.TrueForAll(static id => NetObject.Find(id) is not null))
            yield return null;
        m_LocalPoolShell.Clear();
        foreach (var post in shellPosicion)
            glueHelper.ClearGlue(post);
        foreach (var id in m_NetworkLocalPoolShell.Items)
        {
            var shell = NetObject.Find(id)!.Object;
            if (m_LocalPoolShell.Count < shellPosicion.Length)
                Attach(shell, shellPosicion[m_LocalPoolShell.Count]);
            m_LocalPoolShell.Add(shell);
        }
        CheckRestoreAmmo();
    }

    /// <summary>Loads an empty launcher after some seconds, if there is ammunition left.</summary>
    private void CheckRestoreAmmo()
    {
        if (!HasAuthority || m_InReloadTime || shellPosicion.Length == 0 || m_LocalPoolShell.Count > 0
            || m_currentWeaponDefItem.m_PrefabBullet is null)
            return;
        m_InReloadTime = true;
        ExecuteAfterTime(m_ReloadTime + 1 / FireRate, () =>
        {
            if (m_LocalPoolShell.Count == 0)
                MountShells();
            m_InReloadTime = false;
        });
    }
}
