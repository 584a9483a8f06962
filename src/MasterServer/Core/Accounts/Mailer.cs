namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>
/// The base of classes that send the e-mails of the master server. The server uses the first mailer in the scene if no other one
/// was set.
/// </summary>
public class Mailer : Component
{
    /// <summary>
    /// Sends an e-mail with HTML text. Returns whether it was accepted for sending, not whether it has arrived.
    /// </summary>
    public virtual bool SendMail(string to, string subject, string body) =>
        throw new NotImplementedException("SendMail method needs to be overriden");
}
