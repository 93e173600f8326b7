using Varno.Screens.Rewards;

namespace Varno.Screens.LoginBonus;

/// <summary>One day of a login bonus: its number, its present, and the stamp once it has been handed out.</summary>
public sealed class LoginBonusUnit : Component
{
    private const float StampTime = 0.3f, Blow = 0.1f;
    private static readonly Vector3 Stamped = new(0.8f, 0.8f, 1);

    [Bound] private Text textDay = null!;
    [Bound] private Image imgDayBg = null!;
    [Bound] private ItemIconWithAmount itemIcon = null!;
    [Bound] private Image stamp = null!;
    [Bound] private SceneObject today = null!;

    public void Setup(int day, int itemId, int amount, bool isGot)
    {
        textDay.Value = day.ToString();
        itemIcon.ShowReward(new() { RewardType = (sbyte)RewardType.Item, RewardID = itemId, Amount = amount });
        if (isGot) SetGotState();
    }

    /// <summary>The last day of a row or of the whole round stands out.</summary>
    public void ShowMilestone() => imgDayBg.Color = Theme.Color("ember");

    public void ShowToday() => today.IsOn = true;

    public void SetGotState()
    {
        stamp.SceneObject.IsOn = true;
        (stamp.Transform.LocalScale, stamp.Color) = (Stamped, Color.White);
    }

    /// <summary>The stamp comes down, and the blow runs out as a ring. Tells the seconds until all is quiet.</summary>
    public float PlayStampEft(RectTransform exEft)
    {
        Vector3 from = stamp.Transform.LocalScale;
        stamp.SceneObject.IsOn = true;
        Tweens.Value(SceneObject, stamp.Color.Fade(0), Color.White, StampTime, (Color c) => stamp.Color = c).IgnoreTimeScale();
        Tweens.Value(SceneObject, from, Stamped, StampTime, (Vector3 s) => stamp.Transform.LocalScale = s).With(Ease.CubicOut).IgnoreTimeScale().OnComplete(() =>
        {
            exEft.SetParent(Transform, false);
            exEft.SceneObject.IsOn = true;
            CanvasGroup ring = exEft.SceneObject.GetOrAdd<CanvasGroup>();
            Tweens.Value(SceneObject, 0, 1, 2 * Blow, (float part) =>
            {
                exEft.LocalScale = new(0.6f + 0.9f * part);
                ring.Alpha = 1 - part;
            }).With(Ease.QuadOut).IgnoreTimeScale();
        });
        return StampTime + 2 * Blow;
    }
}
