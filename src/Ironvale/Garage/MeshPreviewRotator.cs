using Ironvale.Combat.Rendering;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Garage;

/// <summary>
/// Turns a model in front of its own camera, far away from everything else. Players can turn it by dragging; afterwards it
/// continues in that direction.
/// </summary>
public sealed partial class MeshPreviewRotator : Component
{
    // The distance in metres between two rotators, so that no camera sees the model of another one.
    private const float k_distance = 100;
    private const int k_levels = 5;

    private static int s_QtdInstInstances;

    private SceneObject? m_LastMesh;
    private Template? m_LastTemplate;
    private float m_StartingYRotation;
    private float m_YRotationDirection = 1;
    private bool m_IsAutomaticallySpinning = true;

    static MeshPreviewRotator() => GameLoop.Resetting += static () => s_QtdInstInstances = 0;

    /// <summary>The degrees that the model turns for each pixel of a drag.</summary>
    public float m_XRotationFactor { get; set; } = 0.5f;

    /// <summary>The speed of the turn in degrees per second.</summary>
    public float xAnimatingRotationSpeed { get; set; } = 20;

    public Camera? drawingCamera { get; set; }

    /// <summary>The model that is shown; null for none.</summary>
    public BaseRender? render { get; private set; }

    /// <summary>Shows a model in a picture.</summary>
    /// <param name="rig">The template with the rotator and its camera.</param>
    /// <param name="model">The model; null for none yet.</param>
    /// <param name="image">The picture in which the model is seen.</param>
    /// <param name="fitsCamera">Whether the camera adapts to the model's size.</param>
    public static MeshPreviewRotator GeneratePreview(Template rig, Template? model, Image image, bool fitsCamera) =>
        GeneratePreview(
            rig, model, image.Object.Get<RenderTextureConsumer>() ?? image.Object.Add(new RenderTextureConsumer
            {
                Image = image,
            }), fitsCamera);

    public static MeshPreviewRotator GeneratePreview(
        Template rig, Template? model, RenderTextureConsumer consumer, bool fitsCamera)
    {
        var rotator = rig.Place(getInitialPosition()).GetInTree<MeshPreviewRotator>()!;
        rotator.ChangeModel(model);
        rotator.autoResizeCamera = fitsCamera;
        consumer.OnEnableDisableCam = rotator.EnableDisableCameraRender;
        consumer.OffscreenCam = rotator.drawingCamera;
        consumer.UpdateSize();
        return rotator;
    }

    /// <summary>Returns a free place for another rotator with its camera.</summary>
    public static Vector3 getInitialPosition() => new(0, -k_distance * ++s_QtdInstInstances, -200);

    /// <summary>Shows another model. If it is the present one, nothing changes.</summary>
    public void ChangeModel(Template? model)
    {
        if (model is not null && m_LastMesh.IsAlive() && m_LastTemplate == model)
            return;
        RemoveLastModel();
        if (model is null)
            return;
        m_LastTemplate = model;
        m_LastMesh = model.Place(Position, Rotation, Object);
        m_LastMesh.SetLayer(Object.Layer, k_levels);
        render = m_LastMesh.Get<BaseRender>();
    }

    public void RemoveLastModel()
    {
        if (m_LastMesh.IsAlive())
            m_LastMesh.Destroy();
        m_LastMesh = null;
        m_LastTemplate = null;
        render = null;
    }

    /// <summary>Shows the model while a picture displays it, and hides it otherwise.</summary>
    public void EnableDisableCameraRender(bool isOn)
    {
        if (m_LastMesh.IsAlive())
            m_LastMesh.Active = isOn;
    }

    public void SetYRotation(float degrees)
    {
        var angles = Rotations.ToEuler(Rotation);
        Rotation = Rotations.FromEuler(angles.X, degrees, angles.Z);
    }

    public void BeginDrag()
    {
        m_IsAutomaticallySpinning = false;
        m_StartingYRotation = YRotation;
    }

    /// <summary>Turns the model by a drag. Both positions are in pixels from the left.</summary>
    public void DragRotation(float start, float current) =>
        SetYRotation(m_StartingYRotation + (start - current) * m_XRotationFactor);

    public void EndDrag(float start, float current)
    {
        m_IsAutomaticallySpinning = true;
        m_YRotationDirection = current < start ? -1 : 1;
    }

    protected override void OnCreated()
    {
        m_StartingYRotation = YRotation;
        if (drawingCamera is not null)
            PlaceCamera(drawingCamera);
    }

    protected override void OnFrame()
    {
        if (autoResizeCamera)
            ResizeCamera();
        if (m_IsAutomaticallySpinning)
            SetYRotation(YRotation - xAnimatingRotationSpeed * Clock.FrameTime * m_YRotationDirection);
    }

    protected override void OnDestroyed() => RemoveLastModel();

    private float YRotation => Rotations.ToEuler(Rotation).Y;
}
