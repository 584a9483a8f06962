using Ironvale.Engine.Graphics;

namespace Ironvale.Garage;

public sealed partial class MeshPreviewRotator
{
    // Always measured from the same side, or the picture would breathe while the model turns.
    private const float k_measuredAt = 180;

    private Vector3 m_CameraOffset;
    private Vector3 m_CurrentCamTarget;
    private Vector3 m_CamTargetVel;
    private float m_CamSizeVel;

    /// <summary>Metres around the model.</summary>
    public float cameraSizePadding { get; set; } = 0.2f;

    /// <summary>Seconds by which the camera lags behind another model's middle.</summary>
    public float m_CamMovementSmoothing { get; set; } = 2;

    /// <summary>Seconds by which it lags behind another model's size.</summary>
    public float m_CamSizeSmoothing { get; set; } = 1;

    /// <summary>How far the camera looks from the model's middle towards the place where it stands, from 0 to 1.</summary>
    public float m_TankOffsetFactor { get; set; } = 0.3f;

    /// <summary>Whether the model always fills the picture. Otherwise the camera stays as the rig has it.</summary>
    public bool autoResizeCamera { get; set; } = true;

    private void PlaceCamera(Camera camera)
    {
        m_CurrentCamTarget = Position;
        var forward = camera.Object.Forward;
        m_CameraOffset = forward * Vector3.Dot(camera.Position - m_CurrentCamTarget, forward);
    }

    private void ResizeCamera()
    {
        if (drawingCamera is not { } camera || render is null)
            return;
        var turned = YRotation;
        SetYRotation(k_measuredAt);
        var box = render.GetBounds(pIgnoreInactive: false);
        SetYRotation(turned);

        var across = new Vector2(box.Size.X, box.Size.Z).Length();
        var upright = camera.Object.DirectionToWorld(new Vector3(0, box.Size.Y, 0));
        var aspect = camera.Target is { } target ? (float)target.Width / target.Height : 1;
        var size = 0.5f * MathF.Max(across / aspect, new Vector2(upright.X, upright.Y).Length()) + cameraSizePadding;
        camera.HalfHeight = Numbers.SmoothDamp(camera.HalfHeight, size, ref m_CamSizeVel, m_CamSizeSmoothing, Clock.FrameTime);

        var middle = Vector3.Lerp(box.Centre, Position, m_TankOffsetFactor) with { X = 0 };
        m_CurrentCamTarget = Vectors.SmoothDamp(
            m_CurrentCamTarget, middle, ref m_CamTargetVel, m_CamMovementSmoothing, Clock.FrameTime);
        camera.Object.Position = m_CurrentCamTarget + m_CameraOffset;
    }
}
