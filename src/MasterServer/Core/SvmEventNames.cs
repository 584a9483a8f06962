namespace Ironvale.MasterServer.Core;

/// <summary>Names for <see cref="Svm.Events"/>.</summary>
public sealed class SvmEventNames
{
    public string ShowLoading => "svm.loading";

    public string ShowDialogBox => "svm.showDialog";

    public string RestoreLoginForm => "svm.restoreLoginForm";
}
