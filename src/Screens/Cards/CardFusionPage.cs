using Varno.Game.Weapons;
using Varno.Screens.Heroes;

namespace Varno.Screens.Cards;

/// <summary>Paints other cards into this one. Copies of the same picture bring a star each.</summary>
public sealed class CardFusionPage : ShowcasePage<CardInfoUI>
{
    [Bound] private CardPicker picker = null!;
    [Bound] private StarClearComponent stars = null!;
    [Bound] private Text textGain = null!;
    [Bound] private Button FusionBtn = null!, CancelBtn = null!;

    /// <summary>The cards on offer; null until the page has begun with its card.</summary>
    private int[]? _offered;

    private int Stars => Screen.Record.Star + picker.Chosen.Count(card => card.CardID == Screen.Record.CardID);

    public override void Forget() => _offered = null;

    public override void Refresh()
    {
        EquipHelper.Instance.ResetCardEquipCharInfo();
        NetCardInfo[] offered = [.. CardOrder.Own.Where(card => card.CardSeqID != Screen.Shown && !CardIcons.IsKept(card))];
        int[] numbers = [.. offered.Select(card => card.CardSeqID)], chosen = _offered is null ? [] : [.. picker.Chosen.Select(card => card.CardSeqID).Intersect(numbers)];
        if (_offered?.SequenceEqual(numbers) != true)
        {
            _offered = numbers;
            picker.Fill(offered, CardOrder.Paint, VarnoConst.CARD_FUSION_LIMIT, Show, areLost: true);
            picker.Choose(chosen);
        }
        Show();
    }

    private void Show()
    {
        List<NetCardInfo> chosen = picker.Chosen;
        int exp = chosen.Sum(card => Data.CARD_TABLE_DICT[card.CardID].n_EXP * Tables.GetCardRank(card.Exp)), now = Screen.Record.Exp;
        textGain.Value = Texts.GetStr("CARD_FUSION_GAIN", Tables.GetCardRank(now), Tables.GetCardRank(now + exp), exp.Grouped());
        stars.SetActiveStar(Math.Min(Stars, ItemStats.TopStar));
        FusionBtn.Interactable = CancelBtn.Interactable = chosen.Count > 0;
    }

    public void OnCancelSelectedBtn()
    {
        VarnoUIBase.PlayUISE(SystemSE.CANCEL);
        picker.Choose([]);
    }

    /// <summary>Asks before something dear goes, and before stars would be lost.</summary>
    public void OnFusionBtn() => CardSellConfirmUI.AskIfDear(picker.Chosen, "CARD_POWERUP_CONFIRM", "CARD_POWERUP_RARITY_CONFIRM", CheckStars);

    private void CheckStars()
    {
        if (Stars > ItemStats.TopStar) CommonUIHelper.ConfirmForGood("CARD_STAR_MAX", Fuse);
        else Fuse();
    }

    private void Fuse()
    {
        int star = Screen.Record.Star, level = Tables.GetCardRank(Screen.Record.Exp);
        Net.Send(new CardFusionReq { CardSeqID = Screen.Shown, MaterialCardSeqID = [.. picker.Chosen.Select(card => card.CardSeqID)] }, _ =>
        {
            _offered = null;
            Screen.Improved(Tables.GetCardRank(Screen.Record.Exp) > level ? Rewards.Improvement.Level : Rewards.Improvement.Model);
            if (Screen.Record.Star > star) Screen.ShineOnStar();
        });
    }
}
