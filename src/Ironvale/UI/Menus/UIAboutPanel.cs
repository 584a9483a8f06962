/*
 * Joins the build's details into one line of text when the panel runs its first frame, and wires
 * three buttons that each open a long localised text by its key. Each opening of the panel is also
 * reported to the analytics.
 */
using Ironvale.Engine.Localisation;
using Ironvale.Engine.UI;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>Shows the version of the game, and leads to the privacy policy and the licences.</summary>
public sealed class UIAboutPanel : Component
{
    public Label m_version { get; set; } = null!;

    public Button m_bbPrivacyPolicy { get; set; } = null!;

    public Button m_bbLicence { get; set; } = null!;

    public Button m_bbLicenceThird { get; set; } = null!;

    public void Load()
    {
        var build = CloudBuildAPI.GetBuildManifest();
        // Cuts the commit to eight characters; a shorter one stays whole, because the range [..8]
        // would throw on it.
        var commit = build.scmCommitId.Length > 8 ? build.scmCommitId[..8] : build.scmCommitId;
        // Empty parts still get their separating space, so TrimEnd removes those that empty last
        // parts leave behind.
        m_version.Text = string.Join(
            ' ', "Ver.:", Device.Version, commit, build.cloudBuildTargetName, build.buildNumber, build.ardentVersion,
            build.xcodeVersion).TrimEnd();
    }

    public void onClickPrivacyPolicy() => Show("Geral.PrivacyPolicy");

    public void onClickLicence() => Show("Geral.Licence");

    public void onClickLicenceThird() => Show("Geral.LicenceThird");

    protected override void OnEnabled() => AnalyticsManager.ScreenVisit("settings", ("Option", "About"));

    protected override void OnFirstFrame()
    {
        m_bbPrivacyPolicy.Clicked.Add(onClickPrivacyPolicy);
        m_bbLicence.Clicked.Add(onClickLicence);
        m_bbLicenceThird.Clicked.Add(onClickLicenceThird);
        Load();
    }

    private static void Show(string text) => WindowsManager.Instance!.ShowReadme(Texts.GetLong(text));
}
