@echo off
rem Starts the game on Windows, with the options of ./play except --watch.
setlocal
cd /d "%~dp0"
echo Building what is new
dotnet build src\Desktop\Desktop.csproj -c Release -v q -clp:NoSummary -nodeReuse:false
if %errorlevel%==9009 echo Please install the .NET 10 SDK first; it brings the command dotnet.
if %errorlevel%==0 tools\AssetBuilder\bin\Release\net10.0\Varno.AssetBuilder build assets .build\assets draft
if %errorlevel%==0 src\Desktop\bin\Release\net10.0\Varno.Desktop --assets .build\assets %*
if not %errorlevel%==0 pause
