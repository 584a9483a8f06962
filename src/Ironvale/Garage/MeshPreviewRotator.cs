using Ironvale.Combat.Rendering;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Garage;

/// <summary>
/// Turns a model before a camera of its own, far from everything else. Players can turn it themselves; then it goes on in the
/// direction that they gave it.
/// </summary>
public sealed partial class MeshPreviewRotator : Component
{
    // Each rig has a place of its own, so that no camera sees another one's model.
    private const float k_distance = 100;
    private const int k_levels = 5;

    private static int s_QtdInstInstances;

    private SceneObject? m_LastMesh;
    private Template? m_LastTemplate;
    private float m_StartingYRotation;
    private float m_YRotationDirection = 1;
    private bool m_IsAutomaticallySpinning = true;

    static MeshPreviewRotator() => GameLoop.Resetting += static () => s_QtdInstInstances = 0;

    /// <summary>Degrees for each pixel of a drag.</summary>
    public float m_XRotationFactor { get; set; } = 0.5f;

    /// <summary>Degrees per second.</summary>
    public float xAnimatingRotationSpeed { get; set; } = 20;

    public Camera? drawingCamera { get; set; }

    /// <summary>The shown model, or null.</summary>
    public BaseRender? render { get; private set; }

    /// <summary>Shows a model in a picture.</summary>
    /// <param name="rig">Carries the rotator and its camera.</param>
    /// <param name="model">Null for none yet.</param>
    /// <param name="image">The picture.</param>
    /// <param name="fitsCamera">Whether the model always fills it.</param>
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

    /// <summary>The next free place.</summary>
    public static Vector3 getInitialPosition() => new(0, -k_distance * ++s_QtdInstInstances, -200);

    /// <summary>Shows another model. The same one stays as it is.</summary>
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

    /// <summary>The model is there only while somebody sees it.</summary>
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

    /// <summary>Both in pixels from the left.</summary>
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
