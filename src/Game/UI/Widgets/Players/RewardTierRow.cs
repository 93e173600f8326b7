namespace Varno.Game;

/// <summary>A goal with its rewards: how far it is, then the way to claim them, then a tick.</summary>
public sealed class RewardTierRow : Component
{
    [Bound] private Text textGoal = null!, textProgress = null!;
    [Bound] private Gauge progress = null!;
    [Bound] private CommonIconBase[] rewards = [];
    [Bound] private SceneObject[] places = [];
    [Bound] private Button btnClaim = null!;
    [Bound] private SceneObject done = null!;

    private Action? _claim;

    public void Setup(string goal, int reached, int wanted, IEnumerable<(int Item, int Amount)> items, bool isClaimed, Action claim)
    {
        _claim = claim;
        textGoal.Value = goal;
        textProgress.Value = $"{Math.Min(reached, wanted).Grouped()}/{wanted.Grouped()}";
        progress.Amount = wanted <= 0 ? 1 : Math.Clamp((float)reached / wanted, 0, 1);
        int shown = 0;
        foreach ((int item, int amount) in items.Take(rewards.Length))
        {
            places[shown].IsOn = true;
            CommonUIHelper.SetCommonIcon(rewards[shown++], item, amount, ItemDetails.Show);
        }
        while (shown < rewards.Length) places[shown++].IsOn = false;
        done.IsOn = isClaimed;
        (btnClaim.SceneObject.IsOn, btnClaim.Interactable) = (!isClaimed, reached >= wanted);
    }

    public void OnClaim() => _claim?.Invoke();
}
