namespace Ironvale.MasterServer.Core;

/// <summary>The names of the events in <see cref="Svm.Events"/>.</summary>
/// <remarks>Fixed names that nothing uses.</remarks>
public sealed class SvmEventNames
{
    public string ShowLoading => "svm.loading";

    public string ShowDialogBox => "svm.showDialog";

    public string RestoreLoginForm => "svm.restoreLoginForm";
}
