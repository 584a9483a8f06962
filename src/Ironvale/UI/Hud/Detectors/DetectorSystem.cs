using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile;

namespace Ironvale.UI.Hud;

/// <summary>
/// A round display of the objects around the player, seen from above. Up is the direction in which the camera looked in this
/// display's first frame. It exists only on the player's own device, and is shown while a round is played.
/// </summary>
public abstract class DetectorSystem : Component
{
    private readonly List<ObjectPool<DetectedIcon>> m_PoolItemsList = [];
    private float m_width;

    /// <summary>The distance from the middle to the edge in metres.</summary>
    public float m_maxDistance { get; set; } = 200;

    /// <summary>The kinds of objects that are shown. The first one that matches an object is used.</summary>
    public DetectLayer[] m_detectLayer { get; set; } = [];

    /// <summary>The player's vehicle. Without one, this round display shows the area around the middle of the map.</summary>
    public SceneObject? player { get; set; }

    /// <summary>The icons that are shown now, by their objects.</summary>
    public Dictionary<SceneObject, DetectedIcon> m_ListDetected { get; } = [];

    /// <summary>The direction of the camera in this display's first frame.</summary>
    protected Quaternion m_CameraRotation { get; private set; } = Quaternion.Identity;

    protected Vector3 Middle => player.Alive()?.Position ?? Vector3.Zero;

    protected override void OnFirstFrame()
    {
        m_CameraRotation = Rotations.FromEuler(0, Rotations.ToEuler(Camera.Main?.Rotation ?? Quaternion.Identity).Y, 0);
        ChooseLayers();
        for (var i = 0; i < m_detectLayer.Length; i++)
        {
            var layer = i;
            m_PoolItemsList.Add(new ObjectPool<DetectedIcon>(_ => MakeIcon(layer), Clear));
        }
        var face = Object.Require<UiRect>();
        m_width = face.GetWidth();
        if (HUDPanel.Instance is { } hud)
        {
            hud.OnHide += HUDPanelOnHide;
            hud.OnHideIndicator += HUDPanelOnHide;
            hud.OnShowIndicator += HUDPanelOnShow;
        }
        if (GameManager.Instance is { state: GameState.Playing })
            HUDPanelOnShow();
        else
            HUDPanelOnHide();
    }

    protected override void OnDestroyed()
    {
        if (HUDPanel.Instance is not { } hud)
            return;
        hud.OnHide -= HUDPanelOnHide;
        hud.OnHideIndicator -= HUDPanelOnHide;
        hud.OnShowIndicator -= HUDPanelOnShow;
    }

    /// <summary>
    /// Called before the first object is shown, to adapt this round display to the upgrades that the player owns.
    /// </summary>
    protected virtual void ChooseLayers() { }

    /// <summary>Updates the icons while this round display is visible.</summary>
    protected abstract IEnumerator<Wait?> Watch();

    protected virtual void Prepare(DetectedIcon icon) { }

    protected static bool Owns(string item) => PlayerDataManager.Instance?.HaveNonConsumableItem(item) == true;

    /// <summary>
    /// Whether this round display shows an object: it is of a kind that is shown, near enough, alive and not the player's own.
    /// Mounted guns are shown only while they are in use.
    /// </summary>
    /// <param name="away">The object's position on the ground, relative to the player.</param>
    protected bool IsShown(SceneObject entity, out Vector3 away)
    {
        away = default;
        if (!entity.IsAlive() || entity == player || !entity.ActiveInTree || LayerOf(entity) < 0
            || entity.Get<HealthCustom>()?.IsDeath() == true
            || entity.Get<IAttachedWeapon>()?.InUse == false
            || (entity.Get<IOwner>()?.owner is { } owner && owner == player))
            return false;
        away = (entity.Position - Middle) with { Y = 0 };
        return away.LengthSquared() <= m_maxDistance * m_maxDistance;
    }

    /// <summary>Places an object's icon. Returns true if the icon is new.</summary>
    protected bool Place(SceneObject entity, Vector3 away, out DetectedIcon icon)
    {
        var isNew = !m_ListDetected.TryGetValue(entity, out icon!);
        if (isNew)
            m_ListDetected[entity] = icon = m_PoolItemsList[LayerOf(entity)].GetObject();
        icon.Image.Object.Active = true;
        icon.IsFriend = SideMark.Of(entity, player.Alive()) is Side.Own or Side.Friend;
        var seen = Vector3.Transform(away, Quaternion.Conjugate(m_CameraRotation));
        icon.Image.Rect.AnchoredPosition = new Vector2(seen.X, seen.Z) * (m_width / (2 * m_maxDistance));
        return isNew;
    }

    protected void Remove(SceneObject entity)
    {
        if (m_ListDetected.Remove(entity, out var icon))
            m_PoolItemsList[icon.indexList].PutObject(icon);
    }

    private int LayerOf(SceneObject entity) => Array.FindIndex(m_detectLayer, layer => layer.m_Mask.IsInLayerMask(entity));

    private DetectedIcon MakeIcon(int layer)
    {
        var image = m_detectLayer[layer].m_ImgDetectPrefab.Make(Object).Require<Image>();
        image.Rect.SetPivotAndAnchors(new Vector2(0.5f));
        var icon = new DetectedIcon(image, layer);
        Prepare(icon);
        return icon;
    }

    private static void Clear(DetectedIcon icon)
    {
        icon.sequenceAnime?.Stop();
        icon.InFadeToRemove = false;
        icon.Alpha = 1;
        icon.Image.Object.Active = false;
    }

    public void HUDPanelOnShow()
    {
        Object.Parent!.Active = true;
        StopAllRoutines();
        StartRoutine(Watch());
    }

    public void HUDPanelOnHide()
    {
        foreach (var entity in m_ListDetected.Keys.ToArray())
            Remove(entity);
        Object.Parent!.Active = false;
    }
}
