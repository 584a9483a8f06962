using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Players;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>
/// Asks for the player's name, and with a master server also for the password. A name that nobody has yet becomes the player's.
/// </summary>
public sealed class UISignIn : UIAnswer<bool>
{
    // Whether the games service is signing the player in just now.
    private bool m_isAsking;

    /// <summary>The text that says what signing in is good for.</summary>
    public Label m_About { get; set; } = null!;

    public InputField m_Name { get; set; } = null!;

    public InputField m_Password { get; set; } = null!;

    /// <summary>The text that says why the player couldn't sign in.</summary>
    public Label m_Problem { get; set; } = null!;

    public Button m_Enter { get; set; } = null!;

    /// <summary>Opens the form. The answer tells whether the player has signed in.</summary>
    public static void Ask(Action<bool> done) => Ask(WindowsManager.Instance?.m_SignInPanel, done);

    /// <summary>Signs in, or goes to the field that is still empty.</summary>
    public void Enter()
    {
        if (m_isAsking)
            return;
        if (string.IsNullOrWhiteSpace(m_Name.Text))
            Edit(m_Name);
        else if (m_Password.Object.Active && m_Password.Text.Length == 0)
            Edit(m_Password);
        else
            SignIn(isNew: false);
    }

    protected override void OnCreated()
    {
        m_Name.EditEnded.Add(EnterByKey);
        m_Password.EditEnded.Add(EnterByKey);
    }

    protected override void OnEnabled()
    {
        m_Password.Object.Active = GamesService.NeedsPassword;
        m_About.Text = Strings.GetValue(GamesService.NeedsPassword ? "SignIn.about_master" : "SignIn.about_device");
        ShowProblem("");
        StartRoutine(CoroutineUtil.CoExecuteAction((Wait?)null, () => Edit(m_Name)));
    }

    protected override void OnDisabled()
    {
        m_Password.Text = "";
        // A sign-in that is under way can still succeed, so its result is the answer.
        if (!m_isAsking)
            base.OnDisabled();
    }

    private void Edit(InputField field) => Object.Require<UISelectOnInput>().Edit(field);

    private void EnterByKey(string text)
    {
        if (Keyboard.WasPressed(Key.Enter) || Keyboard.WasPressed(Key.PadEnter))
            Enter();
    }

    private void SignIn(bool isNew)
    {
        ShowProblem("");
        m_Enter.Interactable = false;
        m_isAsking = true;
        var name = m_Name.Text.Trim();
        GamesService.SignIn(name, m_Password.Text, isNew, result =>
        {
            m_isAsking = false;
            // The player may have closed the form meanwhile.
            if (!Object.ActiveInTree)
            {
                Answer(result == SignInResult.Success);
                return;
            }
            m_Enter.Interactable = true;
            if (result is SignInResult.PasswordTooShort or SignInResult.WrongPassword)
                Edit(m_Password);
            if (result == SignInResult.Success)
                Answer(true);
            else if (result != SignInResult.UnknownName)
                ShowProblem(Strings.GetValue($"SignIn.{result}"));
            else if (GamesService.NeedsPassword)
                AskForNewPlayer(name);
            else
                SignIn(isNew: true);
        });
    }

    /// <summary>A misspelt name would begin a second profile, so the player confirms new ones.</summary>
    private void AskForNewPlayer(string name) => WindowsManager.Instance!.ShowGenericQuestion(
        Strings.GetValue("SignIn.MsgNewPlayer", name), Strings.Yes, () => SignIn(isNew: true), Strings.No, null);

    private void ShowProblem(string text)
    {
        m_Problem.Text = text;
        m_Problem.Object.Active = text.Length > 0;
        m_Enter.Interactable = true;
    }
}
