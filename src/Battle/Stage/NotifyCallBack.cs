namespace Varno.Battle;

/// <summary>Hears when something that was shown has ended.</summary>
public sealed class NotifyCallBack
{
    public Callback? cb;
    public void CallCB() => cb?.Invoke();
}
