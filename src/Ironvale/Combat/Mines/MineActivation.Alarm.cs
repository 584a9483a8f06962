using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Tweening;

namespace Ironvale.Combat.Mines;

/// <summary>The mine's lights and sounds before the explosion, and the search of magnetic mines for a target.</summary>
public sealed partial class MineActivation
{
    /// <summary>Seconds between two checks whether a magnetic mine is still above the ground.</summary>
    private const float k_GroundCheckInterval = 0.05f;

    /// <summary>Metres by which a magnetic mine may sink into the ground before it is lifted out.</summary>
    private const float k_Sunk = 0.1f;

    private IHealth? m_healt;
    private Routine? m_GroundCheck;
    private Tween? m_Fade;

    public AudioSource? m_BeepActivation { get; set; }

    public AudioClip? m_BeepClip { get; set; }

    /// <summary>Seconds in which the beep reaches the volume of its source; 0 for immediately.</summary>
    public float m_SoundFadeEfect { get; set; }

    /// <summary>Seconds from the start of the countdown to the first beep.</summary>
    public float activetionSoundDelay { get; set; }

    private void ReleaseMagnet()
    {
        if (isServer)
        {
            m_BoxCollider?.IsTrigger = false;
            m_Rigidbody?.IsKinematic = false;
            // Blasts can throw the mine into the air, and falling objects can press it into the ground.
            m_GroundCheck?.Stop();
            m_GroundCheck = ContinuousGroundCheck(k_GroundCheckInterval, k_Sunk);
        }
        ExecuteAfterTime(k_Delay, () => m_magneticForce!.active = true);
    }

    private void CountDown()
    {
        if (m_ActivedLight is not null)
        {
            m_MineLight?.Material = m_ActivedLight;
            if (m_animator is not null && m_IdleLight is null)
            {
                ShowLight(true);
                Animate();
            }
        }
        if (activetionSoundDelay > 0)
            ExecuteAfterTime(activetionSoundDelay, Beep);
        else
            Beep();
    }

    private void Beep()
    {
        if (m_BeepActivation is not { } source || m_Explosion.exploded)
            return;
        source.Clip = m_BeepClip;
        source.Loop = true;
        if (m_SoundFadeEfect > 0)
        {
            var volume = source.Volume;
            source.Volume = 0;
            m_Fade = Tween.Of(this).To(() => source.Volume, to => source.Volume = to, volume, m_SoundFadeEfect).Play();
        }
        source.Play();
    }

    private void StickOn(SceneObject? to)
    {
        LetGo();
        // An attached mine moves with its target, so the ground check ends.
        m_GroundCheck?.Stop();
        m_healt = to.IsAlive() ? to.Get<IHealth>() : null;
        m_healt?.onDeath += SeekAgain;
        m_Explosion.DelayExplosion(m_stickOnDelayExplosion);
    }

    /// <summary>Called when the target dies. Unless the mine has gone off, it searches for another target.</summary>
    private void SeekAgain(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        LetGo();
        if (m_Explosion.exploded)
            return;
        m_magneticForce!.SetDefaults();
        ReleaseMagnet();
    }

    private void LetGo()
    {
        m_healt?.onDeath -= SeekAgain;
        m_healt = null;
    }

    private void GoOut()
    {
        LetGo();
        // The mine has no collider any more, and would fall through the ground.
        m_Rigidbody?.IsKinematic = true;
        m_GroundCheck?.Stop();
        ShowLight(false);
        m_Fade?.Finish();
        m_BeepActivation?.Stop();
    }

    private void ShowLight(bool shown, Material? look = null)
    {
        if (m_MineLight is not { } light)
            return;
        if (look is not null)
            light.Material = look;
        light.Object.Active = shown;
    }

    private void Animate()
    {
        if (m_animator is { Graph: not null, StateName: { Length: > 0 } state })
            m_animator.Play(state, RandomSource.Shared.Fraction());
    }
}
