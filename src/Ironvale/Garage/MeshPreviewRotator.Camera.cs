using Ironvale.Engine.Graphics;

namespace Ironvale.Garage;

public sealed partial class MeshPreviewRotator
{
    // The angle in degrees at which the model is measured. It is always the same one, because otherwise the picture's scale would
    // change while the model turns.
    private const float k_measuredAt = 180;

    private Vector3 m_CameraOffset;
    private Vector3 m_CurrentCamTarget;
    private Vector3 m_CamTargetVel;
    private float m_CamSizeVel;

    /// <summary>The space around the model in metres.</summary>
    public float cameraSizePadding { get; set; } = 0.2f;

    /// <summary>The seconds that the camera needs to follow the middle of another model.</summary>
    public float m_CamMovementSmoothing { get; set; } = 2;

    /// <summary>The seconds that the camera needs to follow the size of another model.</summary>
    public float m_CamSizeSmoothing { get; set; } = 1;

    /// <summary>The point that the camera looks at: 0 is the model's middle, 1 the place where the model stands.</summary>
    public float m_TankOffsetFactor { get; set; } = 0.3f;

    /// <summary>Whether the camera adapts to the model's size.</summary>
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
