using Varno.Game.Guild;
using Varno.Game.Heroes;

namespace Varno.Screens.GuildWorks;

/// <summary>An ore in a list: its icon, its name, what it does and where.</summary>
public sealed class OreLine : Component
{
    [Bound] private CommonIconBase icon = null!;
    [Bound] private Text textName = null!, textBuff = null!;
    [Bound(Optional = true)] private Text? textStage;

    internal static string NameOf(OreInfoData ore) => ore.MainSkillAttrData is { } skill ? SkillTexts.Name(skill) : "---";
    internal static string EffectOf(OreInfoData ore) => string.Join(", ", ore.SkillAttrDataList.Select(skill => SkillTexts.Tip(skill, 1)).DefaultIfEmpty("---"));

    public void Show(OreInfoData ore)
    {
        icon.SetupItem(ore.ItemID);
        (textName.Value, textBuff.Value) = (NameOf(ore), EffectOf(ore));
        textStage?.Key = ore.AttrData.s_ORE_TIP;
    }
}
