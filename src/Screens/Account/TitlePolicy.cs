using System.Text;

namespace Varno.Screens.Account;

/// <summary>Fetches the policy and shows it. Without an answer the text stays as it was.</summary>
public sealed class TitlePolicy : Component
{
    /// <summary>The policy as the server sends it.</summary>
    public sealed class Policy { public string content = ""; }

    [Bound] private Text policyText = null!;

    protected override void OnStarted() => StartRoutine(GetPolicyFromNet());

    public IEnumerator<Wait?> GetPolicyFromNet()
    {
        using WebRequest www = Web.Get(ServerConfig.Instance.ServerSetting?.Policy ?? "", HttpSetting.Timeout, language: LocalizationScriptableObject.GetPopupInfo(LocalizationScriptableObject.Instance.m_Language).Code);
        yield return Wait.Until(() => www.IsDone);
        if (www.Outcome == WebOutcome.Ok && JsonHelper.TryDeserialize(Encoding.UTF8.GetString(www.Body!), out Policy? answer) && answer is { content.Length: > 0 }) policyText.Value = answer.content;
    }
}
