using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>
/// Keeps a canvas on a vehicle upright on the screen, and above or below the vehicle, regardless of how the vehicle turns.
/// </summary>
public sealed class FacesCamera : Component
{
    private Canvas? m_canvas;

    /// <summary>
    /// The distance from the vehicle upwards on the screen, in metres; negative for a canvas below the vehicle.
    /// </summary>
    public float Rise { get; set; }

    /// <summary>Whether the canvas keeps its size on the screen when the camera zooms.</summary>
    public bool KeepsSize { get; set; }

    /// <summary>
    /// A line along the upper edge of the canvas, such as a health bar, that neither the edge of the screen nor a part of the
    /// match's display covers while the vehicle is on the screen; null if the canvas doesn't make room.
    /// </summary>
    public UiRect? Bar { get; set; }

    /// <summary>
    /// The area in which the canvas's middle stays even if the vehicle is outside, in pixels from the lower left corner; null for
    /// no limit.
    /// </summary>
    public Rect? Area { get; set; }

    protected override void OnLateFrame()
    {
        if (!GameLoop.IsWatched)
            return;
        m_canvas ??= Object.Require<Canvas>();
        if ((m_canvas.Camera.Alive() ?? Camera.Main) is not { } camera || Object.Parent is not { } vehicle)
            return;
        var place = vehicle.Position + camera.Object.Up * Rise;
        if (Bar is not null)
        {
            var edge = place + camera.Object.Up * (Object.Require<UiRect>().Height / 2);
            place += SignPlace.WayIntoView(vehicle.Position, edge, new Vector2(Bar.Width, Bar.Height), camera);
        }
        Object.SetPose(Area is { } area ? MoveInto(area, place, camera) : place, camera.Rotation);
        if (KeepsSize)
            Object.LocalScale = new Vector3(camera.HalfHeight * 2 / m_canvas.ReferenceSize.Y);
    }

    private static Vector3 MoveInto(Rect area, Vector3 place, Camera camera)
    {
        var seen = camera.WorldToScreen(place);
        // The camera looks down at an angle, so a vehicle far below the picture can be behind the camera. Therefore the distance
        // from the camera is limited too.
        var nearest = camera.Near + 1;
        return camera.ScreenToWorld(Vector3.Clamp(
            seen, new Vector3(area.X, area.Y, nearest), new Vector3(area.MaxX, area.MaxY, camera.Far - 1)));
    }
}
