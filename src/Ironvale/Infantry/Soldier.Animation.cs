using Ironvale.Engine.Multiplayer;

namespace Ironvale.Infantry;

/// <summary>Sets the parameters of the soldier's animator, on the server and on all clients.</summary>
public sealed partial class Soldier
{
    private bool CanAnimate => !m_destroying && m_Animator.IsAlive();

    /// <summary>The number of the idle animation. It is the value of the animator's parameter "Animation_int".</summary>
    [NotAuthored]
    public byte CurrentAnimation
    {
        get => m_Anime_c_Animation;
        set
        {
            if (value != m_Anime_c_Animation)
                SetAnime_Animation(value);
        }
    }

    public void SittingOnGround() => SetAnime_Animation(GameConstsAnime.c_AnimeType_Idle_SittingOnGround);

    /// <summary>On the server: makes the soldier put away its weapon and sit down.</summary>
    public void Surrender()
    {
        m_ChangeToWeaponType.Value = Combat.Weapons.Weapon.none;
        SittingOnGround();
    }

    public void StandNotIdle() => SetAnime_Animation(GameConstsAnime.c_AnimeType_NotIdle);

    /// <summary>Gives the soldier the posture for empty hands, but leaves the weapon in its hand.</summary>
    public void SetAnimeNoWeapon()
    {
        if (m_Anime_c_WeaponType != GameConstsAnime.c_WeaponTypeNoWeapon)
            SetAnime_WeaponType(GameConstsAnime.c_WeaponTypeNoWeapon);
    }

    /// <summary>
    /// Sets the pace of the walking animation. It isn't sent: the server and each client measure the soldier's speed themselves.
    /// </summary>
    private void SetAnime_Speed(float pSpeed)
    {
        m_animeSpeed = pSpeed;
        if (CanAnimate)
            m_Animator!.Set(GameConstsAnime.c_Speed, pSpeed);
    }

    private void SetAnime_Animation(byte pValue) => Show(m_Anime_c_Animation, GameConstsAnime.c_Animation, pValue);

    private void SetAnime_WeaponType(byte pValue) => Show(m_Anime_c_WeaponType, GameConstsAnime.c_WeaponType, pValue);

    private void SetAnime_attack(byte pValue) => Show(m_Anime_c_attack, GameConstsAnime.c_Attack, pValue);

    private void SetAnime_Head_Horizontal(float pValue) =>
        Show(m_Anime_c_Heard_Horizontal, GameConstsAnime.c_Head_Horizontal, pValue);

    private void SetAnime_Head_Vertical(float pValue) => Show(m_Anime_c_Heard_Vertical, GameConstsAnime.c_Head_Vertical, pValue);

    private void SetAnime_Body_Horizontal(float pValue) =>
        Show(m_Anime_c_Body_Horizontal, GameConstsAnime.c_Body_Horizontal, pValue);

    private void SetAnime_Body_Vertial(float pValue) => Show(m_Anime_c_Body_Vertical, GameConstsAnime.c_Body_Vertical, pValue);

    private void SetAnime_Crouch(bool pValue) => Show(m_Anime_c_Crouch, GameConstsAnime.c_Crouch, pValue);

    private void SetAnime_Shoot(bool pValue) => Show(m_Anime_c_Shoot, GameConstsAnime.c_Shoot, pValue);

    private void SetAnime_Reload(bool pValue) => Show(m_Anime_c_Reload, GameConstsAnime.c_Reload, pValue);

    /// <summary>Sets all synchronised values in the animator of a new model.</summary>
    private void ShowAnimation()
    {
        Tell(GameConstsAnime.c_Shoot, m_Anime_c_Shoot ? 1 : 0);
        Tell(GameConstsAnime.c_WeaponType, m_Anime_c_WeaponType);
        Tell(GameConstsAnime.c_Head_Vertical, m_Anime_c_Heard_Vertical);
        Tell(GameConstsAnime.c_Head_Horizontal, m_Anime_c_Heard_Horizontal);
        Tell(GameConstsAnime.c_Animation, m_Anime_c_Animation);
        Tell(GameConstsAnime.c_Attack, m_Anime_c_attack);
        Tell(GameConstsAnime.c_Reload, m_Anime_c_Reload ? 1 : 0);
        Tell(GameConstsAnime.c_Body_Horizontal, m_Anime_c_Body_Horizontal);
        Tell(GameConstsAnime.c_Crouch, m_Anime_c_Crouch ? 1 : 0);
        Tell(GameConstsAnime.c_Body_Vertical, m_Anime_c_Body_Vertical);
    }

    private void Show(Synced<byte> pField, string pParameter, byte pValue)
    {
        pField.Value = pValue;
        Tell(pParameter, pValue);
    }

    private void Show(Synced<float> pField, string pParameter, float pValue)
    {
        pField.Value = pValue;
        Tell(pParameter, pValue);
    }

    private void Show(Synced<bool> pField, string pParameter, bool pValue)
    {
        pField.Value = pValue;
        Tell(pParameter, pValue ? 1 : 0);
    }

    private void Tell(string pParameter, float pValue)
    {
        if (CanAnimate)
            m_Animator!.Set(pParameter, pValue);
    }
}
