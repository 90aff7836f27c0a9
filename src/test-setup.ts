// Unit tests run at Hong Kong time, whatever machine they run on.
process.env['TZ'] = 'Asia/Hong_Kong';
