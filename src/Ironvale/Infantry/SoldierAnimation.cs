using Ironvale.Engine.Animation;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.Infantry;

/// <summary>
/// The parameters of a soldier's animator. What the server sets is sent to all clients, and is also set in the animator of each
/// model that the soldier gets later.
/// </summary>
internal sealed class SoldierAnimation
{
    private readonly Synced<float> m_Anime_c_Body_Vertical;
    private readonly Synced<float> m_Anime_c_Body_Horizontal;
    private readonly Synced<byte> m_Anime_c_WeaponType;
    private readonly Synced<float> m_Anime_c_Heard_Vertical;
    private readonly Synced<float> m_Anime_c_Heard_Horizontal;
    private readonly Synced<byte> m_Anime_c_Animation;
    private readonly Synced<byte> m_Anime_c_attack;
    private Synced<bool> m_Anime_c_Crouch = null!;
    private Synced<bool> m_Anime_c_Shoot = null!;
    private Synced<bool> m_Anime_c_Reload = null!;
    private Animator? m_Animator;

    /// <summary>Adds the parameters that are numbers to the soldier's state. The flags come later in the state.</summary>
    public SoldierAnimation(SyncState state)
    {
        m_Anime_c_Body_Vertical = state.Field(0x20, NetworkUtil.Half, SetAnime_Body_Vertial);
        m_Anime_c_Body_Horizontal = state.Field(0x40, NetworkUtil.Half, SetAnime_Body_Horizontal);
        m_Anime_c_WeaponType = state.Field(0x80, Wire.Byte, SetAnime_WeaponType);
        m_Anime_c_Heard_Vertical = state.Field(0x100, NetworkUtil.Half, SetAnime_Head_Vertical);
        m_Anime_c_Heard_Horizontal = state.Field(0x200, NetworkUtil.Half, SetAnime_Head_Horizontal);
        m_Anime_c_Animation = state.Field(0x400, Wire.Byte, SetAnime_Animation);
        m_Anime_c_attack = state.Field(0x800, Wire.Byte, SetAnime_attack);
    }

    /// <summary>The number of the idle animation.</summary>
    public byte Idle => m_Anime_c_Animation;

    /// <summary>The number of the posture for a weapon.</summary>
    public byte Hold => m_Anime_c_WeaponType;

    /// <summary>How far the body leans forward.</summary>
    public float Lean => m_Anime_c_Body_Vertical;

    public Vector2 Head => new(m_Anime_c_Heard_Horizontal, m_Anime_c_Heard_Vertical);

    public bool IsShooting => m_Anime_c_Shoot;

    public bool IsReloading => m_Anime_c_Reload;

    /// <summary>
    /// The pace of walking, from 0 to 1 for the fastest run. It isn't sent: the server and each client measure the speed of the
    /// soldier themselves.
    /// </summary>
    public float m_animeSpeed { get; private set; }

    public void AddFlags(SyncedFlags flags)
    {
        m_Anime_c_Crouch = flags.Flag(0x8000, SetAnime_Crouch);
        m_Anime_c_Shoot = flags.Flag(0x10000, SetAnime_Shoot);
        m_Anime_c_Reload = flags.Flag(0x20000, SetAnime_Reload);
    }

    /// <summary>Takes the animator of a new model, which gets all parameters; null when the soldier loses its model.</summary>
    public void Take(Animator? animator)
    {
        m_Animator = animator;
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

    /// <summary>Resets the parameters for the soldier's next use from the pool.</summary>
    public void Forget()
    {
        m_Anime_c_Body_Vertical.Value = 0;
        m_Anime_c_Body_Horizontal.Value = 0;
        m_Anime_c_Crouch.Value = false;
        m_Anime_c_Shoot.Value = false;
        m_Anime_c_Reload.Value = false;
        m_Anime_c_WeaponType.Value = 0;
        m_Anime_c_Heard_Vertical.Value = 0;
        m_Anime_c_Heard_Horizontal.Value = 0;
        m_Anime_c_Animation.Value = 0;
        m_Anime_c_attack.Value = 0;
    }

    /// <summary>Returns what a layer of the animator plays now.</summary>
    public PlayingState StateOn(int layer) => m_Animator.Alive()?.StateOn(layer) ?? default;

    public void SetAnime_Speed(float pSpeed)
    {
        m_animeSpeed = pSpeed;
        Tell(GameConstsAnime.c_Speed, pSpeed);
    }

    public void SetAnime_Animation(byte pValue) => Show(m_Anime_c_Animation, GameConstsAnime.c_Animation, pValue);

    public void SetAnime_WeaponType(byte pValue) => Show(m_Anime_c_WeaponType, GameConstsAnime.c_WeaponType, pValue);

    public void SetAnime_attack(byte pValue) => Show(m_Anime_c_attack, GameConstsAnime.c_Attack, pValue);

    public void SetAnime_Head_Horizontal(float pValue) =>
        Show(m_Anime_c_Heard_Horizontal, GameConstsAnime.c_Head_Horizontal, pValue);

    public void SetAnime_Head_Vertical(float pValue) => Show(m_Anime_c_Heard_Vertical, GameConstsAnime.c_Head_Vertical, pValue);

    public void SetAnime_Body_Horizontal(float pValue) =>
        Show(m_Anime_c_Body_Horizontal, GameConstsAnime.c_Body_Horizontal, pValue);

    public void SetAnime_Body_Vertial(float pValue) => Show(m_Anime_c_Body_Vertical, GameConstsAnime.c_Body_Vertical, pValue);

    public void SetAnime_Crouch(bool pValue) => Show(m_Anime_c_Crouch, GameConstsAnime.c_Crouch, pValue);

    public void SetAnime_Shoot(bool pValue) => Show(m_Anime_c_Shoot, GameConstsAnime.c_Shoot, pValue);

    public void SetAnime_Reload(bool pValue) => Show(m_Anime_c_Reload, GameConstsAnime.c_Reload, pValue);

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

    private void Tell(string pParameter, float pValue) => m_Animator.Alive()?.Set(pParameter, pValue);
}
