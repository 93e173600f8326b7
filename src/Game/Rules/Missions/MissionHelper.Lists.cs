namespace Varno.Game;

public sealed partial class MissionHelper
{
    public bool DisplayHint => Later.Call<bool>();
    public bool DisplayDailySuggest => Later.Call<bool>();
}
