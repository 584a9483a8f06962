using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows signs and plays sounds when this device's player hits or destroys the tank that has this component. If it is the
/// player's own tank, <see cref="OwnMoments"/> shows what happens to it.
/// </summary>
public sealed class TankMoments : Component
{
    // The volume of hits on other tanks, which happen very often.
    private const float k_othersHull = 0.35f;

    /// <summary>Metres from the middle of a tank to the number with the damage beside it.</summary>
    private const float k_beside = 4;

    private Health m_health = null!;
    private PlayerIdentity m_player = null!;
    private bool m_wasDead;

    // The signs with the damage of the player's last hits. One of them may have the sum of several hits of a fast gun.
    private readonly List<FloatingSign> m_signs = [];
    private FloatingSign? m_sumSign;
    private float m_sum;

    /// <summary>The template of the sign with the damage that the player did.</summary>
    public Template m_HitSign { get; set; } = null!;

    /// <summary>The template of the sign with the points for the destruction and the name of the destroyed player.</summary>
    public Template m_KillSign { get; set; } = null!;

    public AudioClip? m_HitClip { get; set; }

    public AudioClip? m_KillClip { get; set; }

    private bool IsOwn => m_player.IsLocalPlayer;

    // The effects for the player's own tank; null after the player has left the match, which goes on until the menus are loaded.
    private static OwnMoments? Own => OwnMoments.Instance is { IsRunning: true } own ? own : null;

    protected override void OnCreated()
    {
        m_health = Object.Require<Health>();
        m_player = Object.Require<PlayerIdentity>();
        if (!GameLoop.IsWatched)
            return;
        m_health.onTakeDamage += TakeDamage;
        m_health.onDeath += Die;
    }

    // The pool may give a destroyed tank to a player who only just joins the match.
    protected override void OnDisabled() => m_wasDead = false;

    protected override void OnFrame()
    {
        m_health.m_AudiorSourcer?.Volume = IsOwn ? 1 : k_othersHull;
        var isDead = m_health.IsDeath();
        if (IsOwn && m_wasDead && !isDead)
            Own?.Return(Object);
        m_wasDead = isDead;
    }

    private void TakeDamage(float amount, SceneObject? byEnemy, Weapon weapon)
    {
        if (IsOwn)
            Own?.TakeHit(m_health, amount, byEnemy);
        else if (IsPlayers(byEnemy) && !m_health.IsDeath())
            ShowHit(amount, byEnemy!, weapon);
    }

    /// <summary>
    /// Shows the damage of each hit. Only those of a fast gun, whose numbers would cover each other, are added up in one number
    /// while it is still the newest one. The number is on the side away from the player's own tank, on which it would look like the
    /// player's loss.
    /// </summary>
    private void ShowHit(float amount, SceneObject own, Weapon weapon)
    {
        var right = Camera.Main?.Object.Right ?? Vector3.UnitX;
        var place = Position + right * (Vector3.Dot(Position - own.Position, right) < 0 ? -k_beside : k_beside);
        AudioManager.PlaySoundUI(m_HitClip);
        var isFast = weapon == Weapon.Fire || weaponsConst.MachineGuns.Contains(weapon);
        if (isFast && m_sumSign.IsAlive())
        {
            m_sum += amount;
            m_sumSign.Renew(place, Write(m_sum));
            return;
        }
        m_signs.RemoveAll(static sign => !sign.IsAlive());
        m_signs.ForEach(static sign => sign.MoveUp());
        var shown = FloatingSign.Show(m_HitSign, place, Write(amount));
        m_signs.Add(shown);
        (m_sumSign, m_sum) = isFast ? (shown, amount) : (null, 0);
    }

    private static Phrase Write(float damage) => Phrase.Format("−{0:0}", MathF.Max(1, damage));

    private void Die(uint killerId, Weapon weapon)
    {
        // In the training the tank returns before the next frame, so OnFrame wouldn't notice that it was destroyed.
        m_wasDead = true;
        var killer = NetClient.Find(killerId)?.Object;
        if (IsOwn)
            Own?.Die(Object, killer == Object ? null : killer, weapon);
        else if (IsPlayers(killer))
        {
            FloatingSign.Show(
                m_KillSign, Position, Phrase.Format("+{0:n0}", ScoreManager.CalcPoints(Object)),
                $"{Icons.Skull} {m_player.ShownName}");
            AudioManager.PlaySoundUI(m_KillClip);
            Own?.Kill();
        }
    }

    private static bool IsPlayers(SceneObject? tank) => tank.Alive()?.Get<PlayerIdentity>() is { IsLocalPlayer: true };
}
