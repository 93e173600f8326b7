namespace Varno.Game;

/// <summary>Lets the player choose all three. The layout names the answers, in the order of their bits; one that lacks a group keeps its value.</summary>
public sealed class ListSortUI : VarnoUIBase
{
    [Bound] private Toggle[] kinds = [], keys = [], owned = [];

    private ListChoice _before;
    private Action<ListChoice>? _confirmed;
    private int[] _masks = [];

    /// <param name="masks">The bits that each kind stands for; one each without them.</param>
    public void Setup(ListChoice now, Action<ListChoice> confirmed, int[]? masks = null)
    {
        (_before, _confirmed, _masks) = (now, confirmed, masks ?? [.. kinds.Select((_, i) => 1 << i)]);
        for (int i = 0; i < kinds.Length; i++) kinds[i].IsOn = (now.Kinds & _masks[i]) == _masks[i];
        for (int i = 0; i < keys.Length; i++) keys[i].IsOn = (now.Key & 1 << i) != 0;
        for (int i = 0; i < owned.Length; i++) owned[i].IsOn = (now.Owned & 1 << i) != 0;
    }

    public void OnClickConfirmButton()
    {
        if (IsLock) return;
        int chosen = 0;
        for (int i = 0; i < kinds.Length; i++) chosen |= kinds[i].IsOn ? _masks[i] : 0;
        // Without any kind the list would be empty for good.
        _confirmed?.Invoke(_before with { Kinds = chosen == 0 ? _before.Kinds : chosen, Key = Chosen(keys, _before.Key), Owned = Chosen(owned, _before.Owned) });
        PlayUISE(SystemSE.OK);
        CloseSE = SystemSE.NONE;
        OnClickCloseBtn();
    }

    private static int Chosen(Toggle[] answers, int before) => Array.FindIndex(answers, a => a.IsOn) is >= 0 and var at ? 1 << at : before;
}
