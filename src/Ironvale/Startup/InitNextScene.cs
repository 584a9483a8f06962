using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Startup;

/// <summary>Loads the scene that follows the first one, and shows the progress on the loading panel.</summary>
public sealed class InitNextScene : Component
{
    private Slider? m_SliderProgress;
    private SceneLoad? m_AsyncOperation;

    public string m_NextScene { get; set; } = "";

    /// <summary>A constant that is added to the progress on the loading panel.</summary>
    public float m_SliderPading { get; set; }

    /// <summary>Raised when the next scene is complete.</summary>
    public Signal m_OnSceneLoaded { get; } = new();

    /// <summary>Starts loading the next scene, if that hasn't happened yet.</summary>
    public void LoadNextScene() => m_AsyncOperation ??= Scenes.Load(m_NextScene);

    /// <summary>Opens the main menu.</summary>
    public void ShowWindows() => WindowsManager.Instance?.StartWindowsManager();

    protected override void OnCreated() => Object.SurviveSceneLoads();

    protected override void OnFirstFrame() =>
        m_SliderProgress = WindowsManager.Instance?.loadPanel?.Object.Get<UIPanelLoading>()?.sliderProgress;

    protected override void OnFrame()
    {
        if (m_AsyncOperation is not { } load)
        {
            if (!Scenes.ActiveName.Equals(m_NextScene, StringComparison.OrdinalIgnoreCase))
                LoadNextScene();
            return;
        }
        if (m_SliderProgress.IsAlive())
            m_SliderProgress.Value = m_SliderPading + load.Progress;
        if (!load.IsDone)
            return;
        Enabled = false;
        m_OnSceneLoaded.Raise();
        Object.Destroy();
    }
}
