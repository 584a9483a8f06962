using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Menus;

/// <summary>
/// Saves work for the graphics card: while the <see cref="UiGroup"/> on its object is opaque, and so covers the scene, the main
/// camera draws nothing.
/// </summary>
public sealed class UICoversScene : Component
{
    private Camera? m_resting;
    private int m_layers;

    protected override void OnFrame()
    {
        var covers = Object.Require<UiGroup>().Alpha >= 1;
        if (!covers)
            WakeCamera();
        else if (!m_resting.IsAlive() && Camera.Main is { } camera)
        {
            m_resting = camera;
            m_layers = camera.LayerMask;
            camera.LayerMask = 0;
        }
    }

    protected override void OnDisabled() => WakeCamera();

    private void WakeCamera()
    {
        if (m_resting.IsAlive())
            m_resting.LayerMask = m_layers;
        m_resting = null;
    }
}
