using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>Shows the duration of frames in the upper left corner, for developers. A fixed name that nothing uses.</summary>
public sealed class FPSDisplay : Component
{
    private const int k_top = 1000;
    private const float k_smoothing = 0.1f;

    private float deltaTime;
    private UiRect? m_canvas;
    private Label? m_text;

    protected override void OnEnabled()
    {
        m_canvas = Ui.MakeCanvas("FrameTime", k_top);
        m_text = m_canvas.AddLabel("Text", "", Theme.Note with { Colour = new Color(0, 0, 0.5f) }, Align.TopLeft);
    }

    protected override void OnFrame()
    {
        deltaTime += (Clock.RealFrameTime - deltaTime) * k_smoothing;
        m_text!.Text = $"{deltaTime * 1000:0.0} ms ({1 / deltaTime:0.} fps)";
    }

    protected override void OnDisabled() => m_canvas.Alive()?.Object.Destroy();
}
