using System.Net;
using System.Net.Mail;

namespace Ironvale.MasterServer.Core.Accounts;

/// <summary>
/// Sends e-mails through an SMTP server, with encryption. If sending fails, that is only logged. A fixed name that nothing uses.
/// </summary>
public sealed class SmtpMailer : Mailer
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(SmtpMailer));

    public string SmtpHost { get; set; } = "smtp.example.org";

    public int SmtpPort { get; set; } = 587;

    public string SmtpUsername { get; set; } = "username";

    public string SmtpPassword { get; set; } = "password";

    public string EmailFrom { get; set; } = "game@example.org";

    public string SenderDisplayName { get; set; } = "Ironvale";

    public override bool SendMail(string to, string subject, string body)
    {
        var mail = new MailMessage(new MailAddress(EmailFrom, SenderDisplayName), new MailAddress(to))
        {
            Subject = subject,
            Body = body,
            IsBodyHtml = true,
            Priority = MailPriority.High,
        };
        _ = Send(mail);
        return true;
    }

    // Creates a client for each e-mail, because a client can send only one at a time.
    private async Task Send(MailMessage mail)
    {
        using (mail)
        using (var client = new SmtpClient(SmtpHost, SmtpPort)
        {
            EnableSsl = true,
            Credentials = new NetworkCredential(SmtpUsername, SmtpPassword),
        })
        {
            try
            {
                await client.SendMailAsync(mail);
            }
            catch (Exception e)
            {
                Logger.Error(e);
            }
        }
    }
}
