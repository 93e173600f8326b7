using Varno.Game.Heroes;

namespace Varno.Screens.Cards;

/// <summary>Chooses the card for a place, and compares it with the one that lies there. What happens with it is up to who asked.</summary>
public sealed class CardEquipUI : VarnoUIBase
{
    public static readonly ScreenId<CardEquipUI> Id = new("UI_CardEquip");

    [Bound] private CardPicker picker = null!;
    [Bound] private CommonIconBase[] icons = [];
    [Bound] private CardMarks[] marks = [];
    /// <summary>The colours that lie together now, and with the chosen card.</summary>
    [Bound] private Image[] colors = [];
    [Bound] private SkillButton[] skills = [];
    [Bound] private StatusRows values = null!;
    [Bound] private CardSkillRow explained = null!;
    [Bound] private Button EquipBtn = null!;
    [Bound] private Text textEquip = null!;

    private CardGroup _group = null!;
    private Action<int>? _confirmed;
    private int _place, _explained;

    private int Now => _group.Places[_place];
    private int Chosen => picker.Chosen.FirstOrDefault()?.CardSeqID ?? 0;

    internal void Setup(CardGroup group, int place, Action<int> confirmed)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        (_group, _place, _confirmed) = (group, place, confirmed);
        picker.Fill(CardOrder.Own, group.Hero == 0 ? CardOrder.Deck : CardOrder.Hero, 1, Chose, group.Hero);
        if (Now != 0) picker.Choose([Now]);
        else Show();
    }

    protected override void OnRemoved() => VarnoPlayerLocalData.Instance.Save();

    private void Chose()
    {
        _explained = icons.Length;
        Show();
    }

    /// <summary>The card that lies there at the left, the chosen one at the right, each with the skills that it has among its neighbours.</summary>
    private void Show()
    {
        for (int side = 0; side < icons.Length; side++)
        {
            (NetCardInfo? card, CardGroup group) = Side(side);
            icons[side].SceneObject.IsOn = marks[side].SceneObject.IsOn = card is not null;
            if (card is not null)
            {
                CardIcons.Show(icons[side], card);
                marks[side].Show(card);
            }
            for (int i = 0; i < CardGroup.Size; i++)
            {
                Image color = colors[side * CardGroup.Size + i];
                color.Show(group[i] is not null);
                if (group[i] is { } held) color.LoadCommon(Tables.GetCardTypeAssetName(Data.CARD_TABLE_DICT[held.CardID].n_TYPE), Color.White);
            }
            for (int i = 0; i < 2; i++)
            {
                int at = 2 * side + i, skill = card is null ? 0 : CardSkill.Of(card, i).Skill;
                skills[at].SceneObject.IsOn = skill != 0;
                if (skill == 0) continue;
                skills[at].Setup(skill, 1, group.Wakes(card!, skill) ? SkillButton.StatusType.EQUIPPED : SkillButton.StatusType.LOCKED, "", at, Explain);
                skills[at].SetSelected(at == _explained);
            }
        }
        values.Show(CardGroup.WorthOf(Side(0).Card), CardGroup.WorthOf(Side(1).Card));
        (NetCardInfo? told, CardGroup place) = Side(_explained / 2);
        explained.Show(told, _explained % 2, place);
        EquipBtn.Interactable = Chosen != Now;
        // Nobody carries a set before he is given it.
        textEquip.Key = Chosen == 0 && Now != 0 ? "CARD_TAKE_OFF" : _group.Hero == 0 ? "CARD_INTO_DECK" : "CARD_CARRY";
    }

    private (NetCardInfo? Card, CardGroup Group) Side(int side)
    {
        CardGroup group = side == 0 ? _group : _group.With(_place, Chosen);
        return (group[_place], group);
    }

    private void Explain(int skill)
    {
        _explained = skill;
        Show();
    }

    public void OnEquipBtn()
    {
        if (IsLock) return;
        int chosen = Chosen;
        CloseSE = SystemSE.OK;
        OnClickCloseBtn();
        _confirmed?.Invoke(chosen);
    }
}
