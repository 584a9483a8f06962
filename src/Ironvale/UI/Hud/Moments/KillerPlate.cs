using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Net;

namespace Ironvale.UI.Hud;

/// <summary>The plate that shows the player who or what has destroyed the player's tank.</summary>
public sealed class KillerPlate : Component
{
    public static readonly Color Colour = Color.FromRgb(0xFF6A4C);

    // The distance in metres between the killer and the plate: above the killer, and below if there is no room.
    private const float k_above = 4;
    private const float k_below = -3.2f;

    // Distances in pixels of a screen with 720 lines: half the height of the plate, and the margins at the edges of the screen,
    // which other parts of the match's display cover.
    private const float k_room = 34;
    private const float k_sides = 12;
    private const float k_top = 126;
    private const float k_bottom = 130;

    // The additional margin for the arrow that points at a killer outside the screen.
    private const float k_arrow = 60;

    private readonly ScreenPlace m_taken = new(OverBattle.Killer);
    private FacesCamera m_place = null!;

    /// <summary>The tank that the killer has destroyed.</summary>
    public SceneObject? Victim { get; set; }

    public UiRect m_Plate { get; set; } = null!;

    public Image m_Rank { get; set; } = null!;

    public Label m_Name { get; set; } = null!;

    public Label m_Weapon { get; set; } = null!;

    /// <param name="name">The killer's name; empty if there was no killer.</param>
    /// <param name="rank">The badge of the killer's rank.</param>
    /// <param name="weapon">The weapon that destroyed the tank. The plate shows its icon.</param>
    public void Show(string name, Texture? rank, Weapon weapon)
    {
        m_Name.Text = name;
        m_Name.Object.Active = name.Length > 0;
        m_Rank.Texture = rank;
        m_Rank.Object.Active = rank is not null && name.Length > 0;
        m_Weapon.Text = IconOf(weapon);
    }

    protected override void OnCreated() => m_place = Object.Require<FacesCamera>();

    protected override void OnDisabled() => m_taken.Leave();

    /// <summary>
    /// Places the plate, so that it is always on the screen: above the killer, or, if the killer is outside the screen, on the
    /// line from the victim to the killer. If something more important is there, such as a message, the plate is below the killer
    /// or beside what is there.
    /// </summary>
    protected override void OnFrame()
    {
        if (Camera.Main is not { } camera || Object.Parent is not { } killer)
            return;
        var unit = Window.Height / 720f;
        var seen = camera.WorldToScreen(killer.Position);
        var edge = new Rect(0, 0, Window.Width, Window.Height).Contains(new Vector2(seen.X, seen.Y)) ? 0 : k_arrow;
        var room = new Vector2(m_Plate.Width / 2 + k_sides + edge, k_room) * unit;
        var lowest = (k_bottom + edge) * unit + room.Y;
        var highest = Window.Height - (k_top + edge) * unit - room.Y;
        var area = new Rect(room.X, lowest, Window.Width - 2 * room.X, highest - lowest);
        if (edge > 0 && Victim.Alive() is { } victim)
        {
            var last = LastOfWay(camera.WorldToScreen(victim.Position), seen, area);
            area = new Rect(last.X, last.Y, 0, 0);
        }
        m_place.Rise = k_above;
        if (camera.WorldToScreen(killer.Position + camera.Object.Up * k_above).Y > highest
            || !m_taken.IsFree(AreaAround(MiddleIn(area, killer, camera), unit)))
            m_place.Rise = k_below;
        var wanted = AreaAround(MiddleIn(area, killer, camera), unit);
        var free = m_taken.FindFree(wanted);
        m_taken.Take(free);
        m_place.Area = free == wanted ? area : new Rect(free.Centre.X, free.Centre.Y, 0, 0);
    }

    private Rect AreaAround(Vector2 middle, float unit)
    {
        var size = new Vector2(m_Plate.Width, m_Plate.Height) * unit;
        return new Rect(middle.X - size.X / 2, middle.Y - size.Y / 2, size.X, size.Y);
    }

    private Vector2 MiddleIn(Rect area, SceneObject killer, Camera camera)
    {
        var wanted = camera.WorldToScreen(killer.Position + camera.Object.Up * m_place.Rise);
        return Vector2.Clamp(new(wanted.X, wanted.Y), area.Position, new(area.MaxX, area.MaxY));
    }

    private static Vector2 LastOfWay(Vector3 from, Vector3 to, Rect area)
    {
        var start = Vector2.Clamp(new(from.X, from.Y), area.Position, new(area.MaxX, area.MaxY));
        var way = new Vector2(to.X, to.Y) - start;
        var share = MathF.Min(
            Share(start.X, way.X, area.X, area.MaxX), Share(start.Y, way.Y, area.Y, area.MaxY));
        return start + way * share;

        static float Share(float start, float way, float low, float high) =>
            way == 0 ? 1 : MathF.Min(1, ((way > 0 ? high : low) - start) / way);
    }

    private static string IconOf(Weapon weapon) => weapon switch
    {
        Weapon.TankShell => Icons.Burst,
        _ when Util.isMine(weapon) => Icons.Mine,
        Weapon.Fire => Icons.Fire,
        Weapon.Barrel or Weapon.FuelTruck => Icons.OilCan,
        Weapon.Grenade or Weapon.BigTrackMissile => Icons.Bomb,
        Weapon.RPG or Weapon.SmallMissile or Weapon.MidleMissile or Weapon.MidleTrackMissile
            or Weapon.SmallTrackMissile or Weapon.DroneMissile => Icons.Rocket,
        Weapon.none => Icons.Skull,
        _ => Icons.Gun,
    };
}
