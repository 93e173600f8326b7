namespace Varno.Shared;

/// <summary>Some passive skills change another skill, column by column.</summary>
public partial class SKILL_TABLE
{
    /// <summary>The n_USE_TYPE of such a one.</summary>
    public const int Changes = 102;

    private static readonly RecordColumn[] Changeable =
    [
        .. TableColumns<SKILL_TABLE>.All.Where(c => c.Name is not (nameof(n_ID) or nameof(n_LVMAX) or nameof(n_USE_TYPE) or nameof(n_TRIGGER_X) or
            nameof(s_NAME) or nameof(s_ICON) or nameof(s_SHOWCASE) or nameof(w_NAME) or nameof(w_TIP))),
    ];

    /// <summary>Whether this row is there to change the other one.</summary>
    public bool IsChangeOf(SKILL_TABLE row) => n_USE_TYPE == Changes && n_TRIGGER_X == row.n_ID;

    /// <summary>A row like this with all that the change sets; what it leaves empty stays.</summary>
    public SKILL_TABLE ChangedBy(SKILL_TABLE change)
    {
        SKILL_TABLE changed = this.Clone();
        foreach (RecordColumn c in Changeable)
            switch (c.Type)
            {
                case ColumnType.Int when c.Getter<SKILL_TABLE, int>()(change) is not 0 and int number: c.Setter<SKILL_TABLE, int>()(changed, number); break;
                case ColumnType.Float when c.Getter<SKILL_TABLE, float>()(change) is not 0 and float number: c.Setter<SKILL_TABLE, float>()(changed, number); break;
                case ColumnType.Text when c.Getter<SKILL_TABLE, string>()(change) is var text && !TableTexts.IsNone(text): c.Setter<SKILL_TABLE, string>()(changed, text); break;
            }
        return changed;
    }
}
