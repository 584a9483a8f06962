using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>
/// Keeps a canvas that stands on a vehicle upright on the screen and above the vehicle, however that turns.
/// </summary>
public sealed class FacesCamera : Component
{
    private Canvas? m_canvas;

    /// <summary>From the vehicle upwards on the screen, in metres.</summary>
    public float Rise { get; set; }

    /// <summary>
    /// Shows it as large as the rest of the interface, however far the camera zooms; its units are then those of the screen.
    /// </summary>
    public bool KeepsSize { get; set; }

    protected override void OnLateFrame()
    {
        if (!Canvas.AreLaidOut)
            return;
        m_canvas ??= Object.Require<Canvas>();
        if ((m_canvas.Camera.Alive() ?? Camera.Main) is not { } camera || Object.Parent is not { } vehicle)
            return;
        Object.SetPose(vehicle.Position + camera.Object.Up * Rise, camera.Rotation);
        if (KeepsSize)
            Object.LocalScale = new Vector3(camera.HalfHeight * 2 / m_canvas.ReferenceSize.Y);
    }
}
