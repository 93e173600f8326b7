namespace Varno.Battle;

/// <summary>Hears when something that was shown has ended.</summary>
public partial class NotifyCallBack
{
    public Callback? cb;
    public Callback<NotifyCallBack>? cbparam;
    public void CallCB()
    {
        cb?.Invoke();
        cbparam?.Invoke(this);
    }
}
