using Varno.Game.Events;
using Varno.Screens.Rewards;

namespace Varno.Screens.Heroes;

/// <summary>Something that grows by what it is fed.</summary>
internal interface IFed
{
    int Id { get; }
    /// <summary>Which kind of food it takes.</summary>
    int Food { get; }
    int Exp { get; }
    bool IsOwned { get; }
    /// <summary>The level that an amount of experience reaches, where it begins and how long it is.</summary>
    (int Level, int Begin, int Length) LevelAt(int exp);
    WeaponStatus StatusWith(int added);
    /// <summary>Whether one more piece may be added to what is chosen.</summary>
    bool MayAdd(int chosen, int more);
    /// <summary>Says that it may not.</summary>
    string TooMuch => "RESTRICT_WEAPON_LV";
    /// <param name="brings">What is celebrated: mere experience, or a level.</param>
    void Feed(List<ItemConsumptionInfo> used, Improvement brings);
}

/// <summary>Chooses what to feed: piece by piece, or as much as some levels take, and shows what that brings.</summary>
public sealed class FeedingPanel : Component
{
    private const int ExpItem = 2;

    [Bound] private ExpItemSlot[] expitems = [];
    [Bound] private StatusRows values = null!;
    [Bound] private Text explv = null!, explabel = null!, limit = null!;
    [Bound] private CountingText textAdded = null!;
    [Bound] private SceneObject added = null!;
    [Bound] private Gauge expbar = null!;
    [Bound] private AmountChooser levels = null!;
    [Bound] private Button upgradeBtn = null!;

    private IFed _fed = null!;
    private (int Id, int Exp, long Food, int Level, bool IsOwned) _begun;
    private bool _isChoosing;

    /// <summary>Where arrows begin for whoever has come to feed something.</summary>
    internal Selectable? Begins => levels.More;
    private int Added => expitems.Sum(slot => slot.Exp);
    private int Smallest => expitems.Where(slot => slot.Item is not null).Select(slot => (int)slot.Item!.f_VALUE_X).DefaultIfEmpty(1).Min();

    /// <summary>Begins with nothing chosen. What was chosen stays while the thing is the same, also when there is more food by now.</summary>
    internal void Begin(IFed fed)
    {
        _fed = fed;
        ITEM_TABLE[] food = [.. ExtendDataHelper.Instance.ITEM_TABLE_DICT.Values.Where(item => item.n_TYPE == ExpItem && item.n_TYPE_X == fed.Food).OrderBy(item => item.n_RARE)];
        (int Id, int Exp, long Food, int Level, bool IsOwned) now = (fed.Id, fed.Exp, food.Sum(item => (long)item.f_VALUE_X * Player.GetItemValue(item.n_ID)), Player.GetLV(), fed.IsOwned);
        if (now == _begun)
        {
            Show();
            return;
        }
        int[] chosen = [.. expitems.Select(slot => now.Id == _begun.Id && now.Exp == _begun.Exp ? slot.Used : 0)];
        _begun = now;
        for (int i = 0; i < expitems.Length; i++) expitems[i].Setup(food.ElementAtOrDefault(i), MayAdd, Follow);
        levels.Setup(0, MostLevels(), 0, ChooseLevels);
        for (int i = 0; i < expitems.Length; i++)
            if (chosen[i] > 0) expitems[i].Use(chosen[i]);
        Show();
    }

    /// <summary>The last level has no end.</summary>
    private (int Level, int Begin, int Length) LevelAt(int exp)
    {
        (int Level, int Begin, int Length) at = _fed.LevelAt(exp);
        return Data.EXP_TABLE_DICT.ContainsKey(at.Level + 1) ? at : at with { Length = 0 };
    }

    /// <summary>Levels are counted on from what was chosen by hand.</summary>
    private void Follow()
    {
        if (_isChoosing) return;
        levels.Follow(LevelAt(_fed.Exp + Added).Level - LevelAt(_fed.Exp).Level);
        Show();
    }

    private void Show()
    {
        int total = _fed.Exp + Added;
        (int level, int begin, int length) = LevelAt(total);
        int percent = length == 0 ? 100 : Math.Clamp((int)((total - begin) * 100L / length), 0, 100);
        int now = LevelAt(_fed.Exp).Level;
        explv.Value = Texts.GetStr("HOME_LEVEL", level == now ? level : $"{now} → {level}");
        (explabel.Value, expbar.Amount) = (percent.Percent(), percent / 100f);
        values.Show(_fed.StatusWith(0), _fed.StatusWith(Added));
        added.IsOn = Added > 0;
        textAdded.Set(Added);
        limit.Value = Added == 0 && (_fed.IsOwned ? Limit(Smallest) : "NOT_HAVE") is { } why ? Texts.GetStr(why) : "";
        upgradeBtn.Interactable = Added > 0 && _fed.IsOwned;
    }

    /// <summary>Nothing outgrows its owner, and the last level takes nothing: the key of the text that says so, or null.</summary>
    private string? Limit(int more) => LevelAt(_fed.Exp + Added).Length == 0 ? "SKILL_AT_TOP" : _fed.MayAdd(Added, more) ? null : _fed.TooMuch;

    private bool MayAdd(int more)
    {
        if (Limit(more) is not { } why) return true;
        VarnoGameManager.Instance.ShowConfirmMsg(why);
        return false;
    }

    /// <summary>The levels that all the food at hand would bring.</summary>
    private int MostLevels()
    {
        long all = _fed.Exp + expitems.Where(slot => slot.Item is not null).Sum(slot => (long)slot.Item!.f_VALUE_X * Player.GetItemValue(slot.Item.n_ID));
        return _fed.IsOwned ? LevelAt((int)Math.Min(all, int.MaxValue)).Level - LevelAt(_fed.Exp).Level : 0;
    }

    /// <summary>Large pieces first, each as far as it stays within the level that was asked for; small ones fill the rest.</summary>
    private void ChooseLevels(int more)
    {
        (int Level, int Begin, int Length) wanted = LevelAt(_fed.Exp);
        int level = wanted.Level + more;
        // The levels follow each other, so each is found from the one below.
        while (wanted.Level < level && LevelAt(wanted.Begin + wanted.Length) is var next && next.Level > wanted.Level) wanted = next;
        long exp = _fed.Exp, goal = more == 0 ? 0 : (long)wanted.Begin + wanted.Length;
        ExpItemSlot[] large = [.. expitems.Where(slot => slot.Item is not null).OrderByDescending(slot => slot.Item!.f_VALUE_X)];
        _isChoosing = true;
        foreach (ExpItemSlot slot in large)
        {
            slot.Use((int)Math.Clamp((goal - 1 - exp) / Math.Max(1, (int)slot.Item!.f_VALUE_X), 0, Player.GetItemValue(slot.Item.n_ID)));
            exp += slot.Exp;
        }
        // It is enough to reach the last level: one small piece more does.
        if (more > 0 && wanted.Length == 0 && Array.FindLast(large, slot => slot.Used < Player.GetItemValue(slot.Item!.n_ID)) is { } last) last.Use(last.Used + 1);
        _isChoosing = false;
        Show();
    }

    public void OnUpgradeGo()
    {
        List<ItemConsumptionInfo> used = [.. expitems.Where(slot => slot.Used > 0).Select(slot => new ItemConsumptionInfo { ItemID = slot.Item!.n_ID, Amount = slot.Used })];
        if (used.Count > 0) _fed.Feed(used, _fed.LevelAt(_fed.Exp + Added).Level > _fed.LevelAt(_fed.Exp).Level ? Improvement.Level : Improvement.Model);
    }
}
