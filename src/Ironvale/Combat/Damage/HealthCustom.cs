using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>
/// Health, armour and shield of a networked thing. Only the server hurts it; every peer hears of its death exactly once.
/// </summary>
public partial class HealthCustom : KvoNetworkBehaviour, IHealth
{
    /// <summary>On every peer, once per death.</summary>
    public event dlgOnDeath? onDeath { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }

    /// <summary>On every peer, for damage that the shield did not take.</summary>
    public event dlgOnTakeDamage? onTakeDamage { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }

    public event Action? onChangeHealth { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }

    /// <summary>Raised with the shield's level as a share of the starting health.</summary>
    public event Action<float>? shieldChanged { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }

    /// <summary>What it has at every start.</summary>
    public float startingHealth { get; set; } = 100;

    /// <summary>The shield that it has at every start.</summary>
    public float defaultShieldLevel { get; set; }

    public float armor { get; set; }

    public float addOnArmor { get; set; }

    public AudioClip[] takeDamageAudio { get; set; } = [];

    /// <summary>Who hurt it last.</summary>
    [NotAuthored] public SceneObject? m_LastEnemyAttack { get; set; }

    [NotAuthored] public List<SpawnPoint> spawnPoints { get; set; } = [];

    [NotAuthored] public float currentHealth { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    [NotAuthored] public float shieldLevel { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    /// <summary>-1 unless the rules count lives.</summary>
    [NotAuthored] public sbyte lives { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public float GetStartingHealth() => startingHealth;

    public bool IsDeath() => throw new NotImplementedException();

    public virtual void TakeDamage(float pAmount, SceneObject? pByEnemy, Weapon pWeaponType) => throw new NotImplementedException();

    public virtual void RestoreHealth(float pAmount) => throw new NotImplementedException();

    public void SetShieldLevel(float pLevel) => throw new NotImplementedException();

    /// <summary>On the server: kills it after so many seconds, at once for 0 or less.</summary>
    public void StartSelfDestory(float pDelay) => throw new NotImplementedException();

    /// <summary>Tells the spawn zones in which it stands that it has left.</summary>
    public void ClearCurrentSpawnPoint() => throw new NotImplementedException();

    /// <summary>Lets the match's camera keep it in the picture.</summary>
    public void addCameraControlTargets() => throw new NotImplementedException();

    public void SendAddOnToServer() => throw new NotImplementedException();

    /// <summary>The owner's client asks the server for a shield, by <see cref="NetworkUtil.Compress"/>; a host gets it at once.</summary>
    public void CallCmdSetShieldLevel(ushort pLevel) => throw new NotImplementedException();

    /// <summary>On the server, and at each activation there: everything as at the start, but for the lives.</summary>
    public virtual void SetDefaults() => throw new NotImplementedException();
}
