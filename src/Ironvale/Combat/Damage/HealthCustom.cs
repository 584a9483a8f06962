using Ironvale.Combat.Control;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>
/// Health, armour and shield of a networked object. Only the server deals damage. The server and each connected client get the
/// event of a death exactly once.
/// </summary>
public partial class HealthCustom : KvoNetworkBehaviour, IHealth
{
    private readonly Synced<float> m_currentHealth;
    private readonly Synced<bool> m_Dead;
    private readonly Synced<float> m_ShieldLevel;
    private readonly Synced<sbyte> m_Lives;
    private UnitLink m_lastAttacker;
    private float m_StartingHealthInitial;

    public HealthCustom()
    {
        var state = NewState();
        m_currentHealth = state.Field(0x1, NetworkUtil.Half, to => OnChangeHealth(to));
        m_Dead = state.Field<bool>(0x2);
        m_ShieldLevel = state.Field(0x4, NetworkUtil.Half, OnShieldLevelChanged);
        m_Lives = state.Field(0x8, Wire.SByte, OnLivesChanged, initial: (sbyte)-1);
        CallRpcOnTakeDamage = ToEveryone(0xFFDBDED8, RpcOnTakeDamage);
        CallRpcEventOnDeath = ToEveryone(0x7B9BE09E, RpcEventOnDeath);
        CallRpcPlaySoundTakeDamage = ToEveryone(0x0D01C14E, RpcPlaySoundTakeDamage, channel: 1);
        CallCmdSendAddOnToServer = ToServer(0xDF1F8BA9, CmdSendAddOnToServer);
        CallCmdSetShieldLevel = ToServer(0xD18B3A86, CmdSetShieldLevel);
    }

    public event Action? onChangeHealth;

    /// <summary>The full health, which the unit has whenever it is activated.</summary>
    public float startingHealth { get; set; } = 100;

    /// <summary>The shield that the unit has whenever it is activated.</summary>
    public float defaultShieldLevel { get; set; }

    public List<SpawnPoint> spawnPoints { get; set; } = [];

    public float currentHealth { get => m_currentHealth; set => m_currentHealth.Change(value); }

    /// <summary>How many more times the unit may return after its destruction; -1 for no limit.</summary>
    public sbyte lives { get => m_Lives; set => m_Lives.Change(value); }

    protected override float SendInterval => 0.2f;

    public float GetStartingHealth() => startingHealth;

    /// <summary>
    /// On the server: makes the unit tougher or weaker than others of its kind. The health bar shows no difference, because the
    /// full health changes alike.
    /// </summary>
    public void ScaleHealthTo(float pHealth)
    {
        startingHealth *= pHealth / m_currentHealth;
        currentHealth = pHealth;
    }

    public bool IsDeath() => m_Dead;

    public virtual void RestoreHealth(float pAmount)
    {
        if (pAmount > 0)
            currentHealth = MathF.Min(m_currentHealth + pAmount, startingHealth);
    }

    /// <summary>
    /// Sets the health, and updates the smoke and the displays that depend on it. On a client, only that client's value changes.
    /// </summary>
    public void ChangeHealth(float pHealth) => OnChangeHealth(pHealth);

    /// <summary>On the server: restores health and shield. The number of lives stays. Also called at each activation.</summary>
    public virtual void SetDefaults()
    {
        // If the unit was destroyed in the frame in which its shield grew, the check at the end of that frame never ran.
        m_ShieldBeforeMending = -1;
        m_hasDied = false;
        if (!NetServer.IsActive)
            return;
        currentHealth = startingHealth;
        shieldLevel = defaultShieldLevel;
        m_Dead.Value = false;
    }

    public override void resetInstance()
    {
        base.resetInstance();
        ClearCurrentSpawnPoint();
        armor = m_ArmorInitial;
        startingHealth = m_StartingHealthInitial;
        currentHealth = 0;
        // The shield is removed here, because clients aren't told about it once the object has left the network.
        shieldLevel = 0;
        m_Dead.Value = false;
        addOnArmor = 0;
        m_LastEnemyAttack = null;
    }

    /// <summary>Tells the spawn points in whose zones the unit stands that it has left.</summary>
    public void ClearCurrentSpawnPoint()
    {
        foreach (var zone in spawnPoints.ToArray())
            zone.Decrement(this);
        spawnPoints.Clear();
    }

    /// <summary>Lets the match's camera show this unit.</summary>
    public void addCameraControlTargets() => CameraControl.addTarget(this);

    protected override void OnCreated()
    {
        m_ArmorInitial = armor;
        m_StartingHealthInitial = startingHealth;
    }

    protected override void OnEnabled() => SetDefaults();

    protected override void OnClientStart()
    {
        base.OnClientStart();
        // The initial state arrives without calling the methods that react to changes.
        ChangeHealth(m_currentHealth);
    }

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        ShowHideShield(m_ShieldLevel);
    }

    protected override void OnAuthorityGained() => SendAddOnToServer();

    protected override void OnDestroyed()
    {
        CameraControl.removeTarget(this);
        HideShield();
    }

    protected virtual void OnChangeHealth(float pHealth)
    {
        m_currentHealth.Value = pHealth;
        onChangeHealth?.Invoke();
    }

    private void OnLivesChanged(sbyte pLives)
    {
        m_Lives.Value = pLives;
        TimeEventManager.PostNotification(GameConsts.K_EVENT_LIVES_CHANGE, this);
    }
}
