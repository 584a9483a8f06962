using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>Tells the player who destroyed him, and with what.</summary>
public sealed class KillerPlate : Component
{
    public static readonly Color Colour = Color.FromRgb(0xFF6A4C);

    // From the killer upwards on the screen, in metres.
    private const float k_above = 4;
    private const float k_below = -3.2f;

    // Pixels of the usual screen, around the plate's middle.
    private static readonly Vector2 k_room = new(220, 34);

    private FacesCamera m_place = null!;

    public Image m_Rank { get; set; } = null!;

    public Label m_Name { get; set; } = null!;

    public Label m_Weapon { get; set; } = null!;

    /// <param name="name">Empty when nobody did it.</param>
    /// <param name="rank">The killer's badge.</param>
    /// <param name="weapon">What it was.</param>
    public void Show(string name, Texture? rank, Weapon weapon)
    {
        m_Name.Text = name;
        m_Name.Object.Active = name.Length > 0;
        m_Rank.Texture = rank;
        m_Rank.Object.Active = rank is not null && name.Length > 0;
        m_Weapon.Text = IconOf(weapon);
    }

    protected override void OnCreated() => m_place = Object.Require<FacesCamera>();

    protected override void OnFrame() => m_place.Rise = IsMessageThere() ? k_below : k_above;

    /// <summary>Where a message stands, the name goes below the killer, so that both can be read.</summary>
    private bool IsMessageThere()
    {
        if (Camera.Main is not { } camera || Object.Parent is not { } killer || HUDPanel.Instance?.MessageArea is not { } message)
            return false;
        var at = camera.WorldToScreen(killer.Position + camera.Object.Up * k_above);
        var room = k_room * Window.Height / 720;
        return message.Overlaps(new Rect(at.X - room.X, at.Y - room.Y, 2 * room.X, 2 * room.Y));
    }

    private static string IconOf(Weapon weapon) => weapon switch
    {
        Weapon.TankShell => Icons.Burst,
        Weapon.TankMine or Weapon.MineMagnetic or Weapon.MineSeek or Weapon.MineProximity => Icons.Mine,
        Weapon.Fire => Icons.Fire,
        Weapon.Barrel or Weapon.FuelTruck => Icons.OilCan,
        Weapon.Grenade or Weapon.BigTrackMissile => Icons.Bomb,
        Weapon.RPG or Weapon.SmallMissile or Weapon.MidleMissile or Weapon.MidleTrackMissile
            or Weapon.SmallTrackMissile or Weapon.DroneMissile => Icons.Rocket,
        Weapon.none => Icons.Skull,
        _ => Icons.Gun,
    };
}
