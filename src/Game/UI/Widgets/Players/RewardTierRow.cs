namespace Varno.Game;

/// <summary>A goal with its rewards: how far it is and the way to reach it, then the way to claim them, then a tick.</summary>
public sealed class RewardTierRow : Component
{
    [Bound] private Text textGoal = null!, textNote = null!, textProgress = null!;
    [Bound] private Gauge progress = null!;
    [Bound] private CommonIconBase[] rewards = [];
    [Bound] private SceneObject[] places = [];
    [Bound] private Button btnClaim = null!, btnGo = null!;
    [Bound] private SceneObject done = null!;

    private Action? _claim, _go;

    /// <param name="isOpen">Whether it can be claimed already, once it is reached.</param>
    public void Setup(string goal, int reached, int wanted, IEnumerable<(int Item, int Amount)> items, bool isClaimed, Action claim, string note = "", Action? go = null, bool isOpen = true)
    {
        (_claim, _go) = (claim, go);
        (textGoal.Value, textNote.Value) = (goal, note);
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
        btnGo.SceneObject.IsOn = !isClaimed && reached < wanted && go is not null;
        (btnClaim.SceneObject.IsOn, btnClaim.Interactable) = (!isClaimed && !btnGo.SceneObject.IsOn, isOpen && reached >= wanted);
    }

    public void OnClaim() => _claim?.Invoke();
    public void OnGo() => _go?.Invoke();
}
