using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile;

namespace Ironvale.Combat.Damage;

public partial class HealthCustom
{
    private const float k_scratch = 0.1f;

    private readonly Action<float, SceneObject?, Weapon> CallRpcOnTakeDamage;
    private readonly Action<uint, Weapon> CallRpcEventOnDeath;
    private readonly Action<byte> CallRpcPlaySoundTakeDamage;

    // On a client: whether the unit has died since it was last made whole.
    private bool m_hasDied;

    /// <summary>Raised on the server and on each client, once per death.</summary>
    public event dlgOnDeath? onDeath;

    /// <summary>Raised on the server and on each client for damage that the shield did not take.</summary>
    public event dlgOnTakeDamage? onTakeDamage;

    /// <summary>Raised on the server when a unit attacks this one but does no damage, since they aren't enemies.</summary>
    public event Action<SceneObject>? onSpared;

    /// <summary>The sounds of damage; a random one is played each time.</summary>
    public AudioClip[] takeDamageAudio { get; set; } = [];

    /// <summary>
    /// The sounds of damage below a tenth of the full health, such as by bullets. Empty if all damage uses
    /// <see cref="takeDamageAudio"/>.
    /// </summary>
    public AudioClip[] takeScratchAudio { get; set; } = [];

    public AudioSource? m_AudiorSourcer { get; set; }

    /// <summary>The unit that caused the last damage. Clients only know it for a destroyed tank.</summary>
    public SceneObject? m_LastEnemyAttack { get => m_lastAttacker.Unit; set => m_lastAttacker = new UnitLink(value); }

    public virtual void TakeDamage(float pAmount, SceneObject? pByEnemy, Weapon pWeaponType)
    {
        if (!Only.OnServer() || !float.IsFinite(pAmount) || pAmount <= 0)
            return;
        if (IsSpared(pByEnemy, pWeaponType))
        {
            onSpared?.Invoke(pByEnemy!);
            return;
        }
        pAmount = TakeByShield(pAmount);
        if (pAmount <= 0)
            return;
        PlayHurtSound(pAmount);
        if (m_currentHealth > 0)
        {
            currentHealth = m_currentHealth - pAmount;
            m_LastEnemyAttack = pByEnemy;
        }
        if (m_currentHealth <= 0 && !m_Dead)
        {
            m_Dead.Value = true;
            AnnounceDeath(pByEnemy, pWeaponType);
        }
        CallRpcOnTakeDamage(pAmount, pByEnemy, pWeaponType);
    }

    /// <summary>On the server: destroys the unit after a number of seconds, or immediately for 0 or less.</summary>
    public void StartSelfDestory(float pDelay)
    {
        if (!Only.OnServer())
            return;
        if (pDelay > 0)
            ExecuteAfterTime(pDelay, InternalSelfDestory);
        else
            InternalSelfDestory();
    }

    /// <summary>On the server: destroys the unit immediately, despite its shield.</summary>
    public void InternalSelfDestory() => TakeDamage(float.MaxValue, null, Weapon.none);

    /// <summary>Calls the listeners of <see cref="onTakeDamage"/>, on this device only.</summary>
    public void callOnTakeDamage(float pAmount, SceneObject? pByEnemy, Weapon pWeaponType)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(onTakeDamage))
            Guard.Call((listener, pAmount, pByEnemy, pWeaponType), static c => c.listener(c.pAmount, c.pByEnemy, c.pWeaponType));
    }

    /// <summary>
    /// Handles the death and calls the listeners of <see cref="onDeath"/> on this device. It runs on the server and on each
    /// client.
    /// </summary>
    public void callOnDeathServer(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        // The match's rules must learn of every death, so an exception in one listener must not stop the others.
        Guard.Call((health: this, pNetIDByEnemy, pWeaponType), static c => c.health.OnDeath(c.pNetIDByEnemy, c.pWeaponType));
        foreach (var listener in Delegate.EnumerateInvocationList(onDeath))
            Guard.Call((listener, pNetIDByEnemy, pWeaponType), static c => c.listener(c.pNetIDByEnemy, c.pWeaponType));
    }

    /// <summary>Handles the death before the listeners of <see cref="onDeath"/> are called.</summary>
    protected virtual void OnDeath(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        ClearCurrentSpawnPoint();
        var killer = NetClient.IsActive ? NetObject.Find(pNetIDByEnemy)?.Object : null;
        ScoreManager.ComputerScoreOnDeath(Object, killer, pWeaponType);
    }

    /// <summary>
    /// Whether the damage is ignored. Unless friendly fire is on, a unit damages neither its allies nor itself, but its own mines
    /// do damage it.
    /// </summary>
    private bool IsSpared(SceneObject? pByEnemy, Weapon pWeaponType) =>
        !KvRemoteSettings.FriendlyFire && pByEnemy.Alive() is { } enemy && enemy.Get<IPeril>() is null
        && (enemy == Object ? !Util.isMine(pWeaponType) : !GameManager.AreEnemies(enemy, Object));

    private void AnnounceDeath(SceneObject? pByEnemy, Weapon pWeaponType)
    {
        var killer = pByEnemy.Alive()?.Get<NetObject>()?.NetId ?? NetObject.None;
        CallRpcEventOnDeath(killer, pWeaponType);
    }

    private void PlayHurtSound(float amount)
    {
        if (m_AudiorSourcer is null || takeDamageAudio.Length == 0)
            return;
        // The index covers both lists: first takeDamageAudio, then takeScratchAudio.
        var index = takeScratchAudio.Length > 0 && amount < startingHealth * k_scratch
            ? takeDamageAudio.Length + RandomSource.Shared.Whole(0, takeScratchAudio.Length)
            : RandomSource.Shared.Whole(0, takeDamageAudio.Length);
        CallRpcPlaySoundTakeDamage((byte)index);
    }

    private void RpcOnTakeDamage(float pAmount, SceneObject? pByEnemy, Weapon pWeaponType) =>
        callOnTakeDamage(pAmount, pByEnemy, pWeaponType);

    private void RpcEventOnDeath(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        if (!NetServer.IsActive)
        {
            // Each life ends once, whatever the server says.
            if (m_hasDied && m_Dead)
                return;
            m_hasDied = true;
            // The server's next update also contains the death. But the listeners that are called below may already check whether
            // the unit is dead, and there is no next update for an object that is removed.
            m_Dead.SetQuietly(true);
            if (IsOwnPlayer(pNetIDByEnemy) && !ServersWord.CanHaveDestroyed(Object))
                pNetIDByEnemy = NetObject.None;
        }
        callOnDeathServer(pNetIDByEnemy, pWeaponType);
    }

    private static bool IsOwnPlayer(uint pNetID) =>
        NetClient.Find(pNetID)?.Object.Get<PlayerIdentity>() is { IsLocalPlayer: true };

    private void RpcPlaySoundTakeDamage(byte pIndex)
    {
        if (takeDamageAudio.Length == 0)
            return;
        var scratch = pIndex - takeDamageAudio.Length;
        if (scratch < takeScratchAudio.Length)
            m_AudiorSourcer?.PlayOnce(scratch < 0 ? takeDamageAudio[pIndex] : takeScratchAudio[scratch]);
        else
            NetClient.Connection?.Blame($"{Name} has no hurt sound {pIndex}, only {takeDamageAudio.Length}.", NetLogLevel.Error);
    }
}
