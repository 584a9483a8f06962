namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>Sends the master's mails. The first one in the scene is used.</summary>
public class Mailer : Component
{
    /// <summary>True when the mail was accepted, not when it arrived. The body is HTML.</summary>
    public virtual bool SendMail(string to, string subject, string body) =>
        throw new NotImplementedException("SendMail method needs to be overriden");
}
