using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>Tells the player who destroyed him, and with what.</summary>
public sealed class KillerPlate : Component
{
    public static readonly Color Colour = Color.FromRgb(0xFF6A4C);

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
