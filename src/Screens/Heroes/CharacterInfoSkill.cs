using Varno.Game.Heroes;

namespace Varno.Screens.Heroes;

/// <summary>A hero's skills: the two active ones grow by levels and take one change each, the passive ones are learned once.</summary>
public sealed class CharacterInfoSkill : ShowcasePage<CharacterInfoUI>
{
    private const int Passives = 2;

    /// <summary>A card of the page: a slot, and which change of its skill; 0 is the skill itself.</summary>
    private readonly record struct Card(int Slot, int Change);

    [Bound] private Toggle[] sections = [];
    [Bound] private SkillButton[] cards = [];
    [Bound] private SkillButton selected = null!;
    [Bound] private Text textCondition = null!, textButton = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private SceneObject passiveHint = null!;
    [Bound] private Button UpgradeUnlockButton = null!, QUpgradeButton = null!;

    private int _section, _chosen;

    private Card[] Shown => _section < Passives
        ? [.. Enumerable.Range(0, HeroSkills.Changes + 1).Select(change => new Card(_section + 1, change))]
        : [.. Enumerable.Range(HeroSkills.FirstPassive, HeroSkills.LastPassive - HeroSkills.FirstPassive + 1).Select(slot => new Card(slot, 0))];

    protected override void OnCreated()
    {
        for (int i = 0; i < sections.Length; i++)
        {
            int section = i;
            sections[i].Changed.Add(on => { if (on) Turn(section); });
        }
    }

    public override void Forget() => _chosen = 0;

    internal void ShowHabits() => sections[Passives].IsOn = true;

    private void Turn(int section)
    {
        (_section, _chosen) = (section, 0);
        Refresh();
    }

    public override void Refresh()
    {
        if (Screen.Shown == 0) return;
        Card[] shown = Shown;
        for (int i = 0; i < cards.Length; i++)
        {
            cards[i].SceneObject.IsOn = i < shown.Length;
            if (i >= shown.Length) continue;
            (int skill, int level, SkillButton.StatusType status, string text) = Look(shown[i]);
            cards[i].Setup(skill, level, status, text, i, Choose);
            cards[i].SetSelected(i == _chosen);
            cards[i].EnableRedDot(!HeroSkills.IsActive(shown[i].Slot) && CanLearn(shown[i].Slot));
        }
        passiveHint.IsOn = Enumerable.Range(HeroSkills.FirstPassive, HeroSkills.LastPassive - HeroSkills.FirstPassive + 1).Any(CanLearn);
        ShowChosen(shown[_chosen]);
    }

    private void Choose(int index)
    {
        // A second click on a change takes it, or takes it off.
        if (index == _chosen && Shown[index].Change > 0 && UpgradeUnlockButton.Interactable) OnClickEquipSkill();
        else
        {
            _chosen = index;
            Refresh();
        }
    }

    private NetCharacterSkillInfo? Record(int slot) => Screen.Own?.netSkillDic.GetValueOrDefault((CharacterSkillSlot)slot);
    private bool CanLearn(int slot) =>
        Screen.Own is not null && Record(slot) is null && HeroSkills.Passive(Screen.Row, slot) is var (_, star, price) && Screen.Star >= star && Player.CheckMaterialEnough(price, out _);

    private int Cap(int slot) => HeroSkills.Cap(Player.GetExpTable(), slot, Data.SKILL_TABLE_DICT.GetValueOrDefault(HeroSkills.Active(Screen.Row, slot)));

    private (int Skill, int Level, SkillButton.StatusType Status, string Text) Look(Card card)
    {
        NetCharacterSkillInfo? record = Record(card.Slot);
        int level = record?.Level ?? 1;
        if (!HeroSkills.IsActive(card.Slot))
            return (HeroSkills.Passive(Screen.Row, card.Slot).Skill, level, record is null ? SkillButton.StatusType.LOCKED : SkillButton.StatusType.UNLOCKED, "");
        if (card.Change == 0)
            return (HeroSkills.Active(Screen.Row, card.Slot), level, record is null ? SkillButton.StatusType.LOCKED : SkillButton.StatusType.DEFAULT, record is null ? "" : $"{level}/{Math.Max(level, Cap(card.Slot))}");
        (int skill, int star) = HeroSkills.Change(Screen.Row, card.Slot, card.Change);
        return (skill, level, record is null || Screen.Star < star ? SkillButton.StatusType.LOCKED
            : record.Extra == card.Change ? SkillButton.StatusType.EQUIPPED : SkillButton.StatusType.DEFAULT, "");
    }

    private void ShowChosen(Card card)
    {
        (int skill, int level, _, string text) = Look(card);
        NetCharacterSkillInfo? record = Record(card.Slot);
        bool isLearned = !HeroSkills.IsActive(card.Slot) && record is not null;
        selected.Setup(skill, level, SkillButton.StatusType.DEFAULT, isLearned ? Texts.GetStr("SKILL_LEARNED") : text);
        UpgradeUnlockButton.SceneObject.IsOn = !isLearned;
        QUpgradeButton.SceneObject.IsOn = false;
        cost.SceneObject.IsOn = Screen.Own is not null;
        if (!HeroSkills.IsActive(card.Slot)) ShowPassive(card.Slot, record);
        else if (card.Change > 0) ShowChange(card, record);
        else ShowLevel(card.Slot, record);
        if (Screen.Own is null) Say("HERO_NOT_IN_CREW", false);
    }

    private void ShowLevel(int slot, NetCharacterSkillInfo? record)
    {
        textButton.Key = "SKILL_LEVEL_UP";
        if (record is null)
        {
            (cost.SceneObject.IsOn, UpgradeUnlockButton.Interactable, textCondition.Value) = (false, false, "");
            return;
        }
        int cap = Cap(slot);
        EXP_TABLE? wanted = Data.EXP_TABLE_DICT.Values.FirstOrDefault(row => HeroSkills.Cap(row, slot, Data.SKILL_TABLE_DICT.GetValueOrDefault(HeroSkills.Active(Screen.Row, slot))) > record.Level);
        bool canGrow = record.Level < cap;
        cost.SceneObject.IsOn = canGrow;
        bool pays = canGrow && SkillLevels.Price(Data.EXP_TABLE_DICT, record.Level, record.Level + 1, out int points, out int coppers)
            && cost.Show([(VarnoConst.ITEMID_SKILL_POINT, points)], coppers);
        UpgradeUnlockButton.Interactable = pays;
        QUpgradeButton.SceneObject.IsOn = true;
        QUpgradeButton.Interactable = pays;
        textCondition.Value = canGrow ? "" : wanted is null ? Texts.GetStr("SKILL_AT_TOP") : Texts.GetStr("RESTRICT_PLAYER_RANK", wanted.n_ID);
    }

    private void ShowChange(Card card, NetCharacterSkillInfo? record)
    {
        (_, int star) = HeroSkills.Change(Screen.Row, card.Slot, card.Change);
        bool isOpen = Screen.Star >= star, isUsed = record?.Extra == card.Change;
        cost.SceneObject.IsOn = false;
        textButton.Key = isUsed ? "SKILL_TAKE_OFF" : "SKILL_TAKE";
        UpgradeUnlockButton.Interactable = isOpen;
        textCondition.Value = isOpen ? "" : Texts.GetStr("OPENS_AT_STAR", star);
    }

    private void ShowPassive(int slot, NetCharacterSkillInfo? record)
    {
        (int skill, int star, int price) = HeroSkills.Passive(Screen.Row, slot);
        bool isOpen = Screen.Star >= star;
        textButton.Key = "SKILL_LEARN";
        cost.SceneObject.IsOn = record is null && skill != 0;
        UpgradeUnlockButton.Interactable = record is null && skill != 0 && cost.Show(price) && isOpen;
        textCondition.Value = record is not null || isOpen ? "" : Texts.GetStr("OPENS_AT_STAR", star);
    }

    private void Say(string key, bool mayAct)
    {
        textCondition.Key = key;
        UpgradeUnlockButton.Interactable = mayAct;
    }

    public void OnClickEquipSkill()
    {
        Card card = Shown[_chosen];
        if (Record(card.Slot) is not { } record)
            Net.Send(new CharacterUnlockSkillSlotReq { CharacterId = Screen.Shown, SkillSlot = (sbyte)card.Slot }, _ => Learned());
        else if (card.Change > 0)
            Net.Send(new CharacterSetEnhanceSkillReq { CharacterId = Screen.Shown, SkillSlot = (sbyte)card.Slot, EnhanceSlot = (sbyte)(record.Extra == card.Change ? 0 : card.Change) }, _ => Taken());
        else
            Net.Send(new CharacterUpgradeSkillReq { CharacterId = Screen.Shown, SkillSlot = (sbyte)card.Slot, TargetSkillLevel = (sbyte)(record.Level + 1) }, _ => Learned());
    }

    /// <summary>A change goes into its skill like a stamp, and comes loose again.</summary>
    private void Taken()
    {
        const float Big = 1.3f, Small = 0.8f, Seconds = 0.25f;
        if (!Exists(this)) return;
        Screen.Refresh();
        SceneObject card = cards[_chosen].SceneObject;
        card.Transform.LocalScale = new(cards[_chosen].Status == SkillButton.StatusType.EQUIPPED ? Big : Small);
        card.TweenScale(Vector3.One, Seconds).With(Ease.CubicOut);
    }

    private void Learned() => Screen.Improved(part: cards[_chosen]);

    /// <summary>Several levels at once.</summary>
    public void OnClickQuickSkillUp()
    {
        if (Record(Shown[_chosen].Slot) is { } record) UI.Open(CharacterInfoSkillQUp.Id, window => window.Setup(record), closed: () =>
        {
            Screen.Refresh();
            if (Exists(this) && !QUpgradeButton.Interactable) Screen.LeadOnFrom(cards[_chosen]);
        });
    }
}
