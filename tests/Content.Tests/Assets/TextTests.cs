using Varno.AssetBuilder;

namespace Varno.Content.Tests;

public class TextTests : EngineFixture
{
    private static readonly string[] Languages = ["en", "ja", "zh-Hant", "zh-Hans", "ko", "th", "fr", "de", "ru", "es", "pt"];

    /// <summary>A fixed space is shown as ~, an unseen joint as _.</summary>
    [Theory]
    [InlineData("fr", "Prêt ? Oui! À 5:00 : « Go » ou «non».\n{0} % en 8 s, 3 solos", "Prêt~? Oui~! À 5:00~: «~Go~» ou «~non~».\n{0}~% en 8~s, 3 solos")]
    [InlineData("fr", "Quoi ?! http://a.b", "Quoi~?! http://a.b")]
    [InlineData("de", "Schaden: {0}% in 2,8 Sek. Moment … 3-mal", "Schaden: {0}~% in 2,8~Sek. Moment~… 3-_mal")]
    [InlineData("es", "¿Listo? Daño: 5 % en 3 min y 3 minas", "¿Listo? Daño: 5~% en 3~min y 3 minas")]
    [InlineData("pt", "Dano: 5% por 3 s e 3 sinos", "Dano: 5% por 3~s e 3 sinos")]
    [InlineData("ru", "Луна — это 5% за 8 с. 3 стола, где-нибудь, кувшин-тополь", "Луна~— это 5% за 8~с. 3 стола, где-_нибудь, кувшин-тополь")]
    [InlineData("en", "5 s? 5 %!", "5 s? 5 %!")]
    [InlineData("th", "เปิดที่เลเวล {0} ใน 30 วิ 2 คน ช้า ๆ นะ ช้า ๆ แล้ว", "เปิดที่เลเวล~{0} ใน 30~วิ 2~คน ช้า~ๆ~นะ ช้า~ๆ แล้ว")]
    [InlineData("th", "คุณได้รับ|คำเชิญ", "คุณได้รับ\u200Bคำเชิญ")]
    [InlineData("ja", "まず次のお茶を飲む。{0}個", "ま_ず次_の_お_茶_を飲_む。{0}_個")]
    [InlineData("ja", "ガスで立ち上がる助っ人の金継ぎ師、3分の1", "ガ_ス_で立_ち_上_が_る助_っ_人_の金_継_ぎ_師、3_分_の_1")]
    [InlineData("ja", "もう一度、その悪い知らせを思い出す", "も_う_一_度、そ_の_悪_い_知_ら_せ_を思_い_出_す")]
    [InlineData("ja", "かけら（おもい荷物）", "か_け_ら（お_も_い_荷_物）")]
    [InlineData("zh-Hans", "瓷片（重行李）{0} 秒（{0} 秒）3 里", "瓷片（重_行_李）{0}~秒（{0}_~_秒）3 里")]
    public void Lines_never_end_where_writers_forgot_a_fixed_space_or_within_a_phrase(string language, string written, string set) =>
        Assert.Equal(set, Typesetting.Set(language, written).Replace('\u00A0', '~').Replace('\u2060', '_'));

    [Fact]
    public void Korean_lines_end_between_words()
    {
        var text = new SceneObject("text", new RectTransform()).Add<Text>();
        float Width(string value, float room)
        {
            text.Value = Typesetting.Set("ko", value);
            return text.Preferred(room).X;
        }
        float longer = Width("불단지가마지기", 0);
        Assert.Equal(longer, Width("땜장이 불단지가마지기", longer * 1.3f), 1);
        Assert.Equal(Width("레벨{0}개", 0), Width("레벨 레벨{0}개", Width("레벨{0}개", 0) * 1.3f), 1);
    }

    [Fact]
    public void A_translation_that_lost_a_value_is_told()
    {
        foreach (string language in Languages)
            Write($"texts/a/{language}.text", language switch { "ru" => "HIT = {1} и {0}", "de" => "HIT = {0} und {0}", _ => "HIT = {0} {1}" });
        Assert.Equal("texts/a/de.text: HIT has the places \"{0}\", the English text \"{0} {1}\"", Assert.Single(Faults(typeof(TableStep)), f => f.Contains("HIT has", StringComparison.Ordinal)));
    }

    [Fact]
    public void Texts_below_the_wrong_heading_are_told()
    {
        foreach (string language in Languages) Write($"texts/a/{language}.text", "SPOON_TITLE = Spoons\n[ITEMTEXT_TABLE]\nSPOON_NAME = Spoon\nSPOON_TIP = Stirs.\nSPOON_HINT = Stir!");
        Write("tables/a.table", "ITEM_TABLE 1 w_NAME=SPOON_NAME w_TIP=SPOON_TIP");
        Write("ui/a/UI_Spoon.layout", """<screen><label key="SPOON_TITLE"/><label key="SPOON_NAME"/></screen>""");
        Assert.Equal(
        [
            "ui/a/UI_Spoon.layout: there is no text SPOON_NAME in LOCALIZATION_TABLE, only in ITEMTEXT_TABLE (texts/a)",
            "texts/a: nobody asks for SPOON_HINT in ITEMTEXT_TABLE; texts of screens stand below LOCALIZATION_TABLE",
        ], Faults(typeof(TableStep), typeof(TextKeyStep)).Where(f => f.Contains("SPOON", StringComparison.Ordinal)));
    }

    [Fact]
    public void Traditional_Chinese_has_its_own_letters()
    {
        foreach (string language in Languages) Write($"texts/a/{language}.text", "CAT = 黑猫、貓");
        Assert.Equal("texts/a/zh-Hant.text: CAT has letters of Simplified Chinese: 猫", Assert.Single(Faults(typeof(TranslationStep)), f => f.Contains("Simplified", StringComparison.Ordinal)));
    }

    [Fact]
    public void Words_that_are_rude_where_a_language_is_also_spoken_are_told()
    {
        foreach (string language in Languages) Write($"texts/a/{language}.text", language switch { "es" => "BALL = Recoge la bola.\nQUEUE = La cola", "pt" => "BALL = A bola rola.", _ => "BALL = ." });
        Assert.Equal(
        [
            "texts/a/es.text: QUEUE has a word that is rude somewhere: cola",
            "texts/a/pt.text: BALL has a word that is rude somewhere: rola",
        ], Faults(typeof(TranslationStep)).Where(f => f.Contains("rude", StringComparison.Ordinal)));
    }

    private void Write(string file, string text)
    {
        file = Path.Combine(Folder, "assets", file);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    private List<string> Faults(params Type[] steps)
    {
        var build = new Build(Path.Combine(Folder, "assets"), steps);
        build.Run(useCache: false);
        return build.Faults;
    }
}
