using Ironvale.Engine.Audio;
using Ironvale.Engine.Physics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Widgets;

namespace Ironvale.Garage.Rewards;

/// <summary>
/// Lets the player open a reward box. The box is shown as several crates: the player chooses one, which bursts, and gets its
/// content. Then the other crates burst and show what they contained.
/// </summary>
public sealed partial class UIDailyReward : Component
{
    private const float k_reach = 10;
    private const float k_radius = 4;

    private MeshPreviewRotator?[] m_MeshPreviewRotator = [];
    private bool m_selected;

    /// <summary>The material of the box and its crates.</summary>
    public MaterialEnum materialEnum { get; set; }

    /// <summary>Whether the player must watch a video, if there is one, before getting the content of the chosen crate.</summary>
    public bool showVideoReward { get; set; }

    /// <summary>The template with a crate's stand and camera.</summary>
    public Template m_PreviewPrefab { get; set; } = null!;

    public Template m_CratePrefab { get; set; } = null!;

    /// <summary>The pictures of the crates, each on a button.</summary>
    public RenderTextureConsumer[] m_RenderTexture { get; set; } = [];

    /// <summary>The group of the crates' buttons. They can't be pressed after a crate was chosen.</summary>
    public UiGroup m_Crates { get; set; } = null!;

    /// <summary>The contents of the crates.</summary>
    public UIItemReward[] m_itemDailyRewards { get; set; } = [];

    /// <summary>The text that asks the player to choose a crate. It is hidden after the choice.</summary>
    public SceneObject m_Question { get; set; } = null!;

    /// <summary>
    /// The button that closes the panel. It appears when everything was shown, when a video was left early or has failed, and
    /// when no box can be opened.
    /// </summary>
    public Button m_Continue { get; set; } = null!;

    public AudioClip? m_audioSelected { get; set; }

    /// <summary>Opens the crate with this index.</summary>
    public void OnClickReward(int index)
    {
        if (m_selected)
            return;
        if (HasCloud && !IsConnected)
        {
            WindowsManager.Instance!.ShowMessage(Strings.GetValue("Global.InternetRequired"));
            return;
        }
        if (CrateOf(index) is not { } crate || m_MeshPreviewRotator[index]!.drawingCamera is not { } camera)
            return;
        var ray = camera.ScreenToRay(new Vector2(camera.PixelWidth, camera.PixelHeight) / 2);
        if (!Probe.Ray(ray.Origin, ray.Direction, k_reach, Layers.Mask("MeshPreview"), out var hit))
            return;
        m_selected = true;
        m_Crates.Interactable = false;
        m_Question.Active = false;
        var reward = m_itemDailyRewards[index];
        void Burst()
        {
            m_RenderTexture[index].Object.Get<UIHighlighted>()?.RestoreColor();
            crate.AddExplosionForce(Force(), hit.Point, k_radius);
            reward.ShowReward(withSplash: true);
            AudioManager.PlaySoundUI(m_audioSelected);
        }
        if (!showVideoReward || AdManager.Instance?.ShowRewardedVideo(AfterVideo, pForceAdOffer: false) != true)
            Grant(reward.reward!, Burst);

        void AfterVideo(string adName, AdShowResult result, string error)
        {
            if (result == AdShowResult.Finished)
                Grant(reward.reward!, Burst);
            else
                OfferToGoOn();
        }
    }

    protected override void OnCreated()
    {
        m_MeshPreviewRotator = new MeshPreviewRotator?[m_RenderTexture.Length];
        for (var i = 0; i < m_RenderTexture.Length; i++)
        {
            var reward = i;
            m_RenderTexture[i].Object.Require<Button>().Clicked.Add(() => OnClickReward(reward));
        }
    }

    protected override void OnEnabled()
    {
        PerformaceManager.Instance?.Pause();
        var canOpen = !HasCloud || IsConnected;
        if (!canOpen)
            WindowsManager.Toast(Strings.GetValue("Global.InternetRequired"), 4);
        m_Continue.Object.Active = !canOpen;
        m_Question.Active = canOpen;
        m_selected = false;
        m_Crates.Interactable = true;
        var level = PlayerDataManager.Instance!.Level;
        var rewards = (GameSettings.Instance?.dailyRewards ?? DailyRewards.None).getRewards(
            materialEnum, m_RenderTexture.Length, level);
        for (var i = 0; i < m_RenderTexture.Length; i++)
        {
            var preview = MeshPreviewRotator.GeneratePreview(
                m_PreviewPrefab, m_CratePrefab, m_RenderTexture[i], fitsCamera: false);
            preview.Object.Root.SurviveSceneLoads();
            m_MeshPreviewRotator[i] = preview;
            CrateOf(i)!.SetMaterial(materialEnum);
            m_itemDailyRewards[i].SetRewardItem(DailyRewards.AsGiven(rewards[i]));
        }
        AnalyticsManager.ScreenVisit("DailyReward");
    }

    protected override void OnDisabled()
    {
        for (var i = 0; i < m_MeshPreviewRotator.Length; i++)
        {
            if (m_MeshPreviewRotator[i].IsAlive())
                m_MeshPreviewRotator[i]!.Object.Root.Destroy();
            m_MeshPreviewRotator[i] = null;
        }
        PerformaceManager.Instance?.Resume();
    }

    private static float Force() => RandomSource.Shared.Between(10_000, 20_000);

    private UIPeakupCrate? CrateOf(int index) => m_MeshPreviewRotator[index]?.render?.Object.GetInTree<UIPeakupCrate>();

    /// <summary>Opens the other crates and shows their contents.</summary>
    private IEnumerator<Wait?> BurstOthers()
    {
        yield return Wait.Seconds(1.5);
        var order = Enumerable.Range(0, m_RenderTexture.Length).ToArray();
        RandomSource.Shared.Shuffle(order);
        foreach (var i in order)
        {
            if (m_itemDailyRewards[i].ShowReward(withSplash: false) && CrateOf(i) is { } crate)
                crate.AddExplosionForce(Force(), m_MeshPreviewRotator[i]!.render!.GetBounds().Centre, k_radius);
            yield return Wait.Seconds(0.1);
        }
        yield return Wait.Seconds(0.5);
        OfferToGoOn();
    }

    private void OfferToGoOn()
    {
        m_Continue.Object.Active = true;
        Focus.Set(m_Continue.Object);
    }
}
