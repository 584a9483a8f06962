using Ironvale.Combat.Control;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows arrows at the edge of the screen for what is outside: the living tanks of other players and bots, and the
/// nearest goal. The arrow of a goal lies where the way to it leaves the screen.
/// </summary>
public sealed class UIInfoGame : Singleton<UIInfoGame>
{
    private const float k_margem = 15;

    // When a point outside the screen is moved to the edge, each coordinate that is beyond an edge, or less than this many pixels
    // from it, is set to that edge.
    private const float k_band = 60;

    // The number of enemies whose arrows have a disc: the nearest ones.
    private const int k_discs = 2;

    private const double k_interval = 0.04;

    // The arrows to enemies in this update, with the distances of the enemies from the player.
    private readonly List<(OffScreendIndicator Arrow, float Away)> m_toEnemies = [];

    private Rect m_rectBounds;
    private double m_lastRefresh;

    /// <summary>The parent of the arrows.</summary>
    public UiRect m_CanvasObject { get; set; } = null!;

    public Template m_PrefabOffScreendIndicator { get; set; } = null!;

    /// <summary>The template of arrows that point at the goals of a level.</summary>
    public Template m_PrefabGoalIndicator { get; set; } = null!;

    /// <summary>The arrows in the order of the match's tanks, then that of the goal; null where none was needed yet.</summary>
    public List<OffScreendIndicator?> listOffScreendIndicator { get; } = [];

    public bool ActiveOffScreenIndicator { get; private set; }

    public void ShowOffScreenIndicator() => ActiveOffScreenIndicator = true;

    public void HideOffScreenIndicator()
    {
        ActiveOffScreenIndicator = false;
        HideFrom(0);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (HUDPanel.Instance is not { } hud)
            return;
        hud.OnHide += Clear;
        hud.OnHideIndicator += HideOffScreenIndicator;
        hud.OnShowIndicator += ShowOffScreenIndicator;
    }

    protected override void OnFrame()
    {
        if (!GameLoop.IsWatched || !ActiveOffScreenIndicator || !Clock.HasPassed(m_lastRefresh, k_interval)
            || Camera.Main is not { } camera)
            return;
        m_lastRefresh = Clock.GameTime;
        if (CameraControl.ShowsOpening)
        {
            HideFrom(0);
            return;
        }
        m_rectBounds = Object.Require<UiRect>().GetScreenRect();
        foreach (var arrow in listOffScreendIndicator)
            arrow.Alive()?.Leave();
        var tanks = GameManager.s_Tanks;
        HideFrom(tanks.Count + 1);
        var own = GameManager.OwnTank;
        for (var i = 0; i < tanks.Count; i++)
        {
            var isMeant = tanks[i] is { IsAlive: true, m_PlayerIdentity: not { IsLocalPlayer: true } };
            if (PointAt(isMeant ? PixelOf(tanks[i].m_Instance.Position, camera) : null, i) is not { } arrow)
                continue;
            var isEnemy = SideMark.Of(tanks[i].m_Instance, own?.m_Instance) == Side.Enemy;
            arrow.Paint(isEnemy ? Theme.Bad : Theme.Text);
            arrow.ShowDisc(false);
            if (isEnemy)
                m_toEnemies.Add((arrow, own is null ? 0 : Vector3.Distance(own.m_Instance.Position, tanks[i].m_Instance.Position)));
        }
        m_toEnemies.Sort(static (a, b) => a.Away.CompareTo(b.Away));
        for (var i = 0; i < Math.Min(k_discs, m_toEnemies.Count); i++)
            m_toEnemies[i].Arrow.ShowDisc(true);
        m_toEnemies.Clear();
        // One goal is enough: the one to which all other signs lead. A destroyed player can't drive there.
        PointAt(own is { IsAlive: true } && MissionMark.Approach.Goal is { } goal ? FindExit(goal, camera) : null, tanks.Count);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (HUDPanel.Instance is not { } hud)
            return;
        hud.OnHide -= Clear;
        hud.OnHideIndicator -= HideOffScreenIndicator;
        hud.OnShowIndicator -= ShowOffScreenIndicator;
    }

    private void Clear()
    {
        ActiveOffScreenIndicator = false;
        foreach (var indicator in listOffScreendIndicator)
            indicator.Alive()?.Object.Destroy();
        listOffScreendIndicator.Clear();
    }

    private void HideFrom(int index)
    {
        for (var i = listOffScreendIndicator.Count - 1; i >= index; i--)
            listOffScreendIndicator[i].Alive()?.Object.Active = false;
    }

    /// <summary>
    /// Returns the pixel at the edge of the screen where the player drives out of it on the way to a goal. If there is no such
    /// place, returns the pixel of the goal.
    /// </summary>
    private static Vector2 FindExit(MissionMark mark, Camera camera)
    {
        var target = PixelOf(mark.Position, camera);
        var way = MissionMark.Approach.Corners;
        if (IsOnScreen(target))
            return target;
        var from = PixelOf(way[0], camera);
        if (!IsOnScreen(from))
            return target;
        for (var i = 1; i < way.Count; i++)
        {
            var to = PixelOf(way[i], camera);
            if (IsOnScreen(to))
            {
                from = to;
                continue;
            }
            // The distances in pixels from the start of the line to the two edges that it may cross. The result is where it
            // crosses the first one.
            var room = new Vector2(
                to.X < from.X ? from.X : Window.Width - from.X,
                to.Y < from.Y ? from.Y : Window.Height - from.Y);
            var line = Vector2.Max(Vector2.Abs(to - from), new Vector2(1));
            return Vector2.Lerp(from, to, MathF.Min(1, MathF.Min(room.X / line.X, room.Y / line.Y)));
        }
        return target;
    }

    private static bool IsOnScreen(Vector2 pixel) =>
        pixel.X >= k_margem && pixel.X <= Window.Width - k_margem && pixel.Y >= k_margem && pixel.Y <= Window.Height - k_margem;

    private static Vector2 PixelOf(Vector3 place, Camera camera)
    {
        var at = camera.WorldToScreen(place);
        return new Vector2(at.X, at.Y);
    }

    /// <summary>Shows an arrow and returns it. If the target needs none, hides the arrow and returns null.</summary>
    /// <param name="target">The pixel to point at; null hides the arrow.</param>
    /// <param name="index">The index of the arrow.</param>
    private OffScreendIndicator? PointAt(Vector2? target, int index)
    {
        var at = target ?? default;
        var edge = at;
        if (target is null || !AdjustPointOffScreen(ref edge))
        {
            if (index < listOffScreendIndicator.Count)
                listOffScreendIndicator[index].Alive()?.Object.Active = false;
            return null;
        }
        var indicator = GetOffScreenIndicator(index);
        indicator.Object.Active = true;
        var direction = Vector2.Normalize(at - new Vector2(Window.Width, Window.Height) / 2);
        indicator.Put(edge, direction, index < GameManager.s_Tanks.Count ? GameManager.s_Tanks[index].m_Instance : null);
        return indicator;
    }

    private OffScreendIndicator GetOffScreenIndicator(int index)
    {
        while (listOffScreendIndicator.Count <= index)
            listOffScreendIndicator.Add(null);
        if (listOffScreendIndicator[index].Alive() is { } known)
            return known;
        var prefab = index < GameManager.s_Tanks.Count ? m_PrefabOffScreendIndicator : m_PrefabGoalIndicator;
        var made = prefab.Make(m_CanvasObject.Object).Require<OffScreendIndicator>();
        listOffScreendIndicator[index] = made;
        return made;
    }

    /// <summary>
    /// Moves a point outside the screen to the edge, where its arrow is shown. Returns whether the point needs an arrow. A point
    /// that a part of the display covers needs one too, but isn't moved. The arrow to a target just outside the screen is beside
    /// the target. The arrow to a far target is where the line from the middle of the screen meets the edge, because the nearest
    /// point of the edge would often be a corner.
    /// </summary>
    private bool AdjustPointOffScreen(ref Vector2 point)
    {
        var target = point;
        if (!MoveToEdge(ref point))
            return ScreenPlace.IsAnyIn(new Rect(target.X, target.Y, 1, 1), OverBattle.Display);
        var middle = new Vector2(Window.Width, Window.Height) / 2;
        var way = target - middle;
        var room = middle - new Vector2(k_margem);
        var share = MathF.Min(room.X / MathF.Max(MathF.Abs(way.X), 1), room.Y / MathF.Max(MathF.Abs(way.Y), 1));
        var distance = Vector2.Distance(target, point) / middle.Y;
        point = Vector2.Lerp(point, middle + way * MathF.Min(share, 1), MathF.Min(distance, 1));
        return true;
    }

    private bool MoveToEdge(ref Vector2 point)
    {
        var width = Window.Width;
        var height = Window.Height;
        if (IsOnScreen(point))
            return false;
        if (point.X > width - k_band)
            point.X = width - m_rectBounds.X - k_margem;
        if (point.X < k_band)
            point.X = width - m_rectBounds.Width - m_rectBounds.X + k_margem;
        if (point.Y > height - k_band)
            point.Y = height - m_rectBounds.Y - k_margem;
        if (point.Y < k_band)
            point.Y = height - m_rectBounds.Height - m_rectBounds.Y + k_margem;
        return true;
    }
}
