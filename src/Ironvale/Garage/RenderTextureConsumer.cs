using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.Garage;

/// <summary>
/// Shows a camera's view in a picture of the interface, at the resolution of the screen. The camera draws only while the picture
/// is shown.
/// </summary>
public sealed class RenderTextureConsumer : Component
{
    private RenderTexture? m_CurrentRt;

    public Image? Image { get; set; }

    public Camera? OffscreenCam { get; set; }

    /// <summary>
    /// Called with true when the camera starts to draw or its picture changes its size, and with false when the camera stops.
    /// </summary>
    public Action<bool>? OnEnableDisableCam { get; set; }

    /// <summary>Adapts the texture to the size of the picture.</summary>
    public void UpdateSize()
    {
        if (!IsRunning)
            return;
        if (Image is null || !OffscreenCam.IsAlive() || Canvas.Of(Object) is not { } canvas)
        {
            DestroyRT();
            return;
        }
        var size = Image.Rect.Size * canvas.ScaleFactor;
        if (m_CurrentRt is null)
            m_CurrentRt = new RenderTexture($"preview {Object.Id}", (int)size.X, (int)size.Y);
        else
            m_CurrentRt.Resize((int)size.X, (int)size.Y);
        OffscreenCam.Target = m_CurrentRt;
        OffscreenCam.Enabled = true;
        Image.Texture = m_CurrentRt;
        OnEnableDisableCam?.Invoke(true);
    }

    public void DestroyRT()
    {
        if (m_CurrentRt is null)
            return;
        if (OffscreenCam.IsAlive())
            OffscreenCam.Target = null;
        m_CurrentRt.Dispose();
        m_CurrentRt = null;
    }

    protected override void OnEnabled()
    {
        Image?.Rect.SizeChanged.Add(UpdateSize);
        // When the window changes its size but not its shape, the picture's size in canvas units stays the same, so its own event
        // isn't enough.
        Window.Resized += UpdateSize;
        UpdateSize();
    }

    protected override void OnDisabled()
    {
        Image?.Rect.SizeChanged.Remove(UpdateSize);
        Window.Resized -= UpdateSize;
        // Without a texture the camera would draw on the screen.
        if (OffscreenCam.IsAlive())
            OffscreenCam.Enabled = false;
        DestroyRT();
        OnEnableDisableCam?.Invoke(false);
    }
}
