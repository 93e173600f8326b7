namespace Varno.Game;

/// <summary>A short note that goes by itself.</summary>
public class TipUI : VarnoUIBase
{
    [Bound] protected Text textMsg = null!;
    [Bound] protected Image imgBlock = null!;

    /// <summary>Seconds that it stays.</summary>
    public float Delay { get; set; } = 1;

    public void Setup(string p_msg, bool block = false)
    {
        textMsg.Value = p_msg.Replace("\\n", "\n");
        imgBlock.RaycastTarget = block;
        loadedCB += () => Tweens.Call(this, Delay, OnClickCloseBtn).IgnoreTimeScale();
    }
}
